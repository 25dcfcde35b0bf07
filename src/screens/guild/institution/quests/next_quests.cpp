#include "screens/guild/institution/quests/free_renewal.h"

#include "engine/scene/object.h"
#include "ui/pieces/countdown.h"

namespace GuildUI {

COMPONENT(FreeRenewal)

void FreeRenewal::Start(const DateTime& freeAt) {
    auto show = [this](bool isFree) {
        _Until->SetActive(!isFree);
        _Now->SetActive(isFree);
    };
    show(false);
    _Left->Start(freeAt, {this, [show] { show(true); }});
}

}  // namespace GuildUI
