/*
 * Switches between waiting, free and ending. ShowEnd stops the first countdown before it hides the
 * other two states, since that countdown's finish would bring the free one back.
 */
#include "screens/guild/institution/quests/next_quests.h"

#include "engine/scene/object.h"
#include "ui/pieces/countdown.h"

namespace GuildUI {

COMPONENT(NextQuests)

void NextQuests::ShowFree(const DateTime& at) {
    auto show = [this](bool isFree) {
        _Until->SetActive(!isFree);
        _Now->SetActive(isFree);
    };
    _End->SetActive(false);
    show(false);
    _Left->Start(at, {this, [show] { show(true); }});
}

void NextQuests::ShowEnd(const DateTime& at, bool isAnyLeft) {
    _Left->Stop();
    _Until->SetActive(false);
    _Now->SetActive(false);
    _End->SetActive(true);
    _Loss->SetActive(isAnyLeft);
    _EndLeft->Start(at);
}

}  // namespace GuildUI
