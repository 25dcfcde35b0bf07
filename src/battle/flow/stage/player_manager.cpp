#include "battle/flow/stage/player_manager.h"

#include "battle/ground/battle_field.h"
#include "battle/ground/battle_screen.h"
#include "battle/units/summoner/summoner_base.h"
#include "data/model/user_data.h"
#include "engine/scene/object.h"

using Data::ControlType;

namespace {

Loadout PlayersLoadout() {
    const Data::UserData& user = Data::UserData::Instance();
    Loadout all;
    all.summoner = user.summonerData;
    all.equip = &user.GetSummonerEquipItemData({});
    all.Gender = user.Gender;
    all.HairType = user.HairType;
    all.HairColor = user.HairColor;
    for (const auto& book : user._EquipSummonerSkill)
        all.skills.push_back(book && book->UIdx() > 0 ? book : nullptr);
    for (const auto& [skill, data] : user._GUildSkillData) all.guildSkills[skill] = data->Level;
    all.selectAreaSkill = user.selectAreaSkill;
    if (!user._BattleDeck) return all;
    for (const auto& [place, slot] : *user._BattleDeck) {
        const auto* pet = slot.m_petIdx != 0 ? user._PetList.Get(slot.m_petIdx) : nullptr;
        if (!pet) continue;
        all.deck.push_back(slot);
        all.petDatas.insert_or_assign(slot.m_petIdx, *pet);
    }
    return all;
}

}  // namespace

void PlayerManager::Init() {
    loadout = PlayersLoadout();
    for (const auto& [uid, pet] : loadout.petDatas) {
        pet->SetSummonMP();
        pet->controlType = ControlType::Player;
    }
    EnterSummoner();
}

void PlayerManager::SetCaptureMode() {
    for (BoardCell& cell : cells) {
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
    if (!pet || cell.isOnboardPet || !IsEnoughSummonMP(pet->summonMP) || !TempAddPet(pet, cell)) return;
    pickedPet = 0;
    if (BattleScreen::current) BattleScreen::current->RefreshPetItems();
}
