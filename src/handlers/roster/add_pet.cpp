#include <algorithm>

#include "data/growth/altars.h"
#include "data/tables/rows/bases.h"
#include "handlers/steps.h"
#include "missions/quest_trigger.h"
#include "net/commands/guild.h"
#include "signals/growth.h"
#include "signals/interface.h"
#include "signals/roster.h"
#include "signals/world.h"

namespace MessageProc {

namespace {

bool BelongsToRoster(const P_PET_LIST_INFO& info) {
    return info.status == 0 || info.status == 1 || info.status == 4;
}

void ShowOutcome(const std::shared_ptr<PetData>& pet, PetPopup petPopup, int lost) {
    switch (petPopup) {
        case PetPopup::NONE:
            break;
        case PetPopup::HATCH:
            return HatchAltarViewSignals::CompletePetData.Raise(pet);
        case PetPopup::REBIRTH:
            return RebirthAltarViewSignals::ShowCompletePopup.Get()(pet, lost);
        case PetPopup::EVOLVED:
            return EvolutionAltarViewSignals::ShowCompletePopup.Get()(pet, 0, true);
        case PetPopup::NOT_EVOLVED:
            return EvolutionAltarViewSignals::ShowCompletePopup.Get()(pet, lost, false);
        case PetPopup::VARIATION:
            return VariationAltarViewSignals::ShowCompletePopup.Get()(pet);
    }
}

void ReportOutcome(const PetData& pet, PetPopup petPopup, int before) {
    if (petPopup == PetPopup::HATCH) GuildQuestManager::HatchCheck(&pet);
    if (petPopup == PetPopup::REBIRTH) GuildQuestManager::ReBirthCheck(&pet);
    if (petPopup == PetPopup::EVOLVED || petPopup == PetPopup::NOT_EVOLVED)
        GuildQuestManager::EvolutionCheck(before, &pet, petPopup == PetPopup::EVOLVED);
}

// The story asks to capture one of this species. Whoever comes another way counts, too: no mission reports
// it, but the server knows.
bool IsWanted(const PetData& pet) {
    const auto* story = User().GetQuestList(Data::QUEST_GROUP::MAIN);
    return story && std::ranges::any_of(*story, [&pet](const auto& quest) {
               const JsonData::QuestDataBase& row = *quest->QuestTableData;
               return quest->QuestState == QuestData::PROCESSING && row.GetCheckIdx() == pet.idx() &&
                      row.GetVariableIdx() == static_cast<int>(GuildUI::QuestTrigger::CAPTUREIDXCNT);
           });
}

}  // namespace

void ShowRepresentPet() {
    Raise(SetupUserInfoSignals::RefreshRepresentPet, TownSignals::ChangeRepresentPet,
          ZoneSceneSignals::ChangeRepresentPet);
}

void AddPetData(const P_PET_LIST_INFO& info, bool questCheck, PetPopup petPopup, int before) {
    if (!BelongsToRoster(info)) return;
    const auto pet = std::make_shared<PetData>();
    pet->SetInfoFromPacket(info);
    const auto old = User().GetPetData(info.idx);
    User().UpdatePetData(pet, false);
    if (old && old->model_idx != pet->model_idx && pet->uid() == Global().representPetUID) ShowRepresentPet();
    if (questCheck && !old) GuildQuestManager::PetCheck(pet.get());
    PetInfoBottomSignals::UpdatePetInfo(pet);
    ShowOutcome(pet, petPopup, (old ? SoulPercent(old->ghostPoint()) : 100) - SoulPercent(pet->ghostPoint()));
    if (questCheck) ReportOutcome(*pet, petPopup, before);
    if (questCheck && IsWanted(*pet)) Follow(P_GUILD_QUEST_LIST{.type = QUEST_TYPE::MAIN});
}

}  // namespace MessageProc
