/*
 * Keeps the summon step of a side and its MP account. Enter takes over the loadout and, where a
 * screen exists, builds the summoner whose MP pays for everything. TempAddPet then charges for
 * each pet as it is placed and notes it in _TempSummonPet; the removing methods give MP back, and
 * SummonPet turns the placed pets into units of the board. The length of _TempSummonPet sets the
 * surcharge of the next pet, so changes to the list and to the MP have to stay in step.
 */
#include "battle/flow/player_mgr_base.h"

#include <algorithm>
#include <utility>

#include "battle/flow/battle_mgr_base.h"
#include "battle/ground/battle_field.h"
#include "battle/ground/battle_screen.h"
#include "battle/look/summoner/summoner_appearance.h"
#include "battle/look/unit_model.h"
#include "battle/units/pet_base.h"
#include "battle/units/summoner/summoner_base.h"
#include "engine/scene/object.h"

PlayerMgrBase* PlayerMgrBase::OfPlayer() {
    BattleMgrBase* battle = BattleMgrBase::Instance;
    return battle ? battle->GetPlayerMgr(Data::ControlType::Player) : nullptr;
}

std::shared_ptr<PetData> PlayerMgrBase::GetBattlePetData(int64_t idx) const {
    const auto* pet = loadout.petDatas.Get(idx);
    return pet ? *pet : nullptr;
}

bool PlayerMgrBase::IsEnoughMP(int cost) const {
    return _Summoner && _Summoner->GetMp() >= cost;
}

int PlayerMgrBase::GetSummonPlusMp() const {
    return PlusMpBehind(_TempSummonPet.size());
}

int PlayerMgrBase::PlusMpBehind(size_t placed) const {
    const std::vector<int>& more = BattleField::current->Summon().nMultiSummon;
    // The last entry holds for every further pet. With {0, 10, 20} the first pet costs 0 more, the
    // second 10, and the third, fourth and later ones 20 each.
    return more.empty() ? 0 : more[std::min(placed, more.size() - 1)];
}

bool PlayerMgrBase::CanSummon() const {
    return std::ranges::any_of(loadout.petDatas, [this](const auto& entry) {
        const PetData& pet = *entry.second;
        return pet.summonState != SummonState::Summon && IsEnoughSummonMP(pet.summonMP);
    });
}

PlayerMgrBase::Coming PlayerMgrBase::WholeTeam() const {
    std::vector<Data::sentry_slot> team = loadout.deck;
    // Ascending by m_bEntry; the stable sort leaves slots with equal values in deck order.
    std::ranges::stable_sort(team, {}, &Data::sentry_slot::m_bEntry);
    Coming coming;
    for (const Data::sentry_slot& slot : team) {
        const std::shared_ptr<PetData> pet = GetBattlePetData(slot.m_petIdx);
        if (!pet || pet->summonState != SummonState::None) continue;
        const int price =
            coming.price + pet->summonMP + PlusMpBehind(_TempSummonPet.size() + coming.pets.size());
        // A pet too dear is passed over, and cheaper ones behind it still get their chance. With
        // 75 MP, surcharges {0, 10} and prices 30, 40, 20, the first brings the sum to 30, the
        // second would make it 80 and is left out, the third makes it 60 and comes along.
        if (!IsEnoughMP(price)) continue;
        coming.pets.push_back(pet);
        coming.price = price;
    }
    return coming;
}

BoardCell* PlayerMgrBase::TeamPlace(int64_t pet) {
    const auto slot = std::ranges::find(loadout.deck, pet, &Data::sentry_slot::m_petIdx);
    // Slot numbers count from 1. A slot number of 0 wraps to a huge value and, like a pet outside
    // the deck, fails the range check below.
    const size_t number =
        slot == loadout.deck.end() ? cells.size() : static_cast<size_t>(slot->m_bSlotNum - 1);
    return number < cells.size() && !cells[number].isOnboardPet ? &cells[number] : nullptr;
}

BoardCell* PlayerMgrBase::FreePlaceFor(int64_t pet) {
    if (BoardCell* own = TeamPlace(pet)) return own;
    const auto free = std::ranges::find(cells, false, &BoardCell::isOnboardPet);
    return free == cells.end() ? nullptr : &*free;
}

void PlayerMgrBase::Enter(Loadout all) {
    loadout = std::move(all);
    for (const auto& [uid, pet] : loadout.petDatas) {
        pet->SetSummonMP();
        pet->controlType = cells.front().controlType;
        // The totals of all are shown, and not everybody will be summoned.
        pet->attackValue = pet->damageValue = pet->healValue = 0;
    }
    EnterSummoner();
}

void PlayerMgrBase::EnterSummoner() {
    // Without a screen no summoner is made. IsEnoughMP answers false while there is none, and the
    // MP changes of a summon step are skipped.
    if (!BattleScreen::current) return;
    UnitModel* body =
        UnitModel::Make(SummonerLook::Body(loadout.Gender), BattleField::current->places.map.get());
    if (!body) return;
    BoardCell& cell = cells[MapData::summonerTileNum];
    body->Owner().SetWorldPosition(cell.position + BattlePlaces::NEARER);
    body->FitInto(BattlePlaces::SUMMONER.figure, BattlePlaces::SUMMONER.aboveHead);
    body->Owner().SetRotation(Facing(cell.controlType));
    if (auto* appearance = body->Owner().Get<SummonerAppearance>()) {
        if (loadout.equip)
            appearance->SetSkinData(SummonerLook::Of(*loadout.equip, loadout.HairType, loadout.HairColor));
        appearance->isMakeShot = cell.controlType == Data::ControlType::Player;
    }
    SummonerBase& summoner = body->Owner().Add<SummonerBase>();
    _Summoner = &summoner;
    Put(cell.postion, &summoner);
    // FreePlaceFor goes by this flag, so the summoner's cell is not offered to a pet.
    cell.isOnboardPet = true;
    summoner.Init(loadout.summoner, cell.controlType);
}

bool PlayerMgrBase::TempAddPet(const std::shared_ptr<PetData>& data, BoardCell& cell) {
    if (data->summonState != SummonState::None) return false;
    PetBase* pet = StandUp(data, cell);
    if (!pet) return false;

    // The surcharge depends on how many pets are placed already, so it is read before this one
    // joins the list. Whether the MP suffice is not asked here; that is up to the caller.
    const int cost = data->summonMP + GetSummonPlusMp();
    _TempSummonPet.push_back(pet);
    if (_Summoner) _Summoner->MpChange(-cost);
    BattleField::current->isSummon = true;
    return true;
}

// Destroys the body but leaves the data ready to be placed again. The entry in _TempSummonPet is
// left to the caller.
void PlayerMgrBase::TakeBack(PetBase& pet) {
    pet.GetPetData().summonState = SummonState::None;
    pet.RemoveSummon();
    pet.Owner().Destroy();
}

void PlayerMgrBase::RemoveTempAddPet(PetData& data) {
    const auto placed = std::ranges::find_if(
        _TempSummonPet, [&](const auto& pet) { return pet && pet->GetPetData().uid() == data.uid(); });
    if (placed != _TempSummonPet.end()) {
        TakeBack(**placed);
        _TempSummonPet.erase(placed);
    }
    // Read after the erase, this is the surcharge of the last place, as later pets move up. With
    // {0, 10, 20} and three pets placed, 30 was paid on top; taking any one away returns 20, and
    // the two left have paid 0 and 10.
    if (_Summoner) _Summoner->MpChange(data.summonMP + GetSummonPlusMp());
    if (_TempSummonPet.empty()) BattleField::current->isSummon = false;
}

void PlayerMgrBase::RemoveTempAddPetAll() {
    for (const Ref<PetBase>& pet : _TempSummonPet) {
        if (!pet) continue;
        if (_Summoner) _Summoner->MpChange(pet->GetPetData().summonMP);
        TakeBack(*pet);
    }
    _TempSummonPet.clear();
    pickedPet = 0;
    BattleField::current->isSummon = false;
    if (BattleScreen::current) BattleScreen::current->RefreshPetItems();
}

// The MP were taken when the pets were placed, so nothing is charged here. The summoner acts even
// if no pet was placed.
void PlayerMgrBase::SummonPet() {
    BattleScreen* screen = BattleScreen::current;
    for (const Ref<PetBase>& pet : _TempSummonPet) {
        if (!pet) continue;
        Put(pet->GetPetFootboard()->postion, pet.get());
        pet->Summon();
        if (!screen) continue;
        screen->DisablePetPortrait(pet->GetPetData().uid());
        screen->RefreshDealMeta();
    }
    _TempSummonPet.clear();
    pickedPet = 0;
    BattleField::current->isSummon = false;
    if (_Summoner) _Summoner->SummonAction();
}

void PlayerMgrBase::TurnEndprocess() {
    // Whatever the summoner has chosen instead, the pick was for this turn.
    if (std::exchange(pickedPet, 0) != 0 && BattleScreen::current) BattleScreen::current->RefreshPetItems();
    BattleSide::TurnEndprocess();
}

void PlayerMgrBase::Forget() {
    // No MP are given back and no body is taken back one by one: the battle itself is over.
    _TempSummonPet.clear();
    pickedPet = 0;
    BattleSide::Forget();
}
