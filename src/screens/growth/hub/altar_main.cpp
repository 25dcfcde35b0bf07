#include "screens/growth/hub/altar_main.h"

#include "data/model/user_data.h"
#include "engine/scene/world.h"
#include "engine/toolkit/list/grid.h"
#include "net/commands/pet.h"
#include "net/http_manager.h"
#include "screens/growth/frame/pet_info_main.h"
#include "screens/growth/hatch/hatch_altar_main.h"
#include "ui/pieces/values/red_dot.h"
#include "ui/pieces/window/shown.h"

COMPONENT(AltarMain)

namespace {
const std::string EVOLUTION = "진화의 제단", REBIRTH = "환생의 제단", VARIATION = "변이의 제단";
}

void AltarMain::Shown() {
    if (!HatchAltarMain) HatchAltarMain = World::Current().Find<::HatchAltarMain>(true);
    if (!PetInfoMain) PetInfoMain = World::Current().Find<::PetInfoMain>(true);
    ShowEntries();
    ShowRedDot();
    CallEvery<&AltarMain::ShowRedDot>(1, 1, TimeKind::Unscaled);
}

void AltarMain::Hidden() {
    CancelCall<&AltarMain::ShowRedDot>();
}

void AltarMain::ShowEntries() {
    const struct {
        const Ref<Object>& entry;
        bool isOpen;
    } entries[] = {{_Hatch, HatchAltarMain != nullptr},
                   {_Evolution, PetInfoMain && PetInfoMain->ViewOf(EVOLUTION)},
                   {_Rebirth, PetInfoMain && PetInfoMain->ViewOf(REBIRTH)},
                   {_Variation, PetInfoMain && PetInfoMain->ViewOf(VARIATION)}};
    for (const auto& [entry, isOpen] : entries) SetShown(entry, isOpen);
    _Altars->Reposition();
}

// The points of the events come with every visit.
void AltarMain::Refresh() {
    HttpManager::SendPost(P_GET_HATCHER_POINTS_INFO(), LoadingOption::Full);
}

void AltarMain::ShowRedDot() {
    _RedDot[HATCH]->Set(Data::UserData::Instance().CompleteHatchInfo());
}

void AltarMain::OpenHatchAlterUI() {
    if (HatchAltarMain) HatchAltarMain->Open(true);
}
void AltarMain::OpenEvolutionAlterUI() {
    OpenAltar(EVOLUTION);
}
void AltarMain::OpenRebirthAltarUI() {
    OpenAltar(REBIRTH);
}
void AltarMain::OpenVariationAltarUI() {
    OpenAltar(VARIATION);
}

void AltarMain::OpenAltar(const std::string& title) {
    if (PetInfoMain) PetInfoMain->OpenAfresh(title);
}
