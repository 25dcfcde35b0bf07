/*
 * Carries out what the player does with pets in a stage battle. A touch on a portrait sets
 * pickedPet, a touch on a cell uses it up, and PlaceTeam fills the board without it; both ways of
 * placing work just while the summoner is choosing.
 */
#include "battle/flow/stage/player_manager.h"

#include <algorithm>
#include <vector>

#include "battle/ground/battle_screen.h"
#include "battle/ground/board.h"
#include "battle/units/summoner/summoner_base.h"
#include "data/model/pets/pet_data.h"
#include "engine/scene/object.h"

void PlayerManager::SetCaptureMode() {
    for (BoardCell& cell : cells) {
        // The test for a unit keeps an empty cell from matching a missing summoner, so its
        // isOnboardPet is cleared as well.
        TargetBase* unit = cell.unit.get();
        if (unit && unit == _Summoner.get()) continue;
        if (unit) unit->Owner().Destroy();
        cell.unit = nullptr;
        cell.isOnboardPet = false;
    }
}

void PlayerManager::SetAuto(bool isAuto) {
    if (_Summoner) _Summoner->SetAuto(isAuto);
}

// A CAM of 150 gives 1.5. The 0 without a summoner adds no bonus in DrawYoungMonster.
float PlayerManager::GetCAMtoPercent() const {
    return _Summoner ? _Summoner->GetState().Get(Data::Abilitys::CAM) / 100 : 0;
}

void PlayerManager::OnClickPetItem(int64_t uid) {
    const std::shared_ptr<PetData> pet = GetBattlePetData(uid);
    if (!pet) return;
    if (pet->summonState == SummonState::TempSummon)
        RemoveTempAddPet(*pet);
    else
        pickedPet = pickedPet == uid || pet->summonState != SummonState::None ? 0 : uid;
    if (BattleScreen::current) BattleScreen::current->RefreshPetItems();
}

void PlayerManager::OnClickFootboard(BoardCell& cell) {
    if (!_Summoner || !_Summoner->IsChoosing()) return;
    const std::shared_ptr<PetData> pet = GetBattlePetData(pickedPet);
    // TempAddPet stands last because it changes the board. When a check fails, the pick stays for
    // another cell.
    if (!pet || cell.isOnboardPet || !IsEnoughSummonMP(pet->summonMP) || !TempAddPet(pet, cell)) return;
    pickedPet = 0;
    if (BattleScreen::current) BattleScreen::current->RefreshPetItems();
}

void PlayerManager::PlaceTeam() {
    if (!_Summoner || !_Summoner->IsChoosing()) return;
    // A pet that finds no place or is refused does not stop those after it.
    for (const auto& pet : WholeTeam().pets)
        if (BoardCell* cell = FreePlaceFor(pet->uid())) TempAddPet(pet, *cell);
    pickedPet = 0;
    if (BattleScreen::current) BattleScreen::current->RefreshPetItems();
}
