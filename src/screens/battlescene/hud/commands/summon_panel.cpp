/*
 * Lets the player gather pets for one summoning and tells at each step what it costs and what
 * comes next. Fill takes the deck into pets_ and draws it; Refresh draws the same pets_ again, so
 * Fill has to come first. Choose and OnWholeTeam change no state of the panel: they pass the touch
 * to the battle manager, and the outcome is read back from summonState of the pets and from
 * pickedPet and _TempSummonPet of the player's side. Cell indexes are positions in pets_.
 */
#include "screens/battlescene/hud/commands/summon_panel.h"

#include <algorithm>

#include "battle/flow/battle_mgr_base.h"
#include "battle/flow/player_mgr_base.h"
#include "battle/units/pet_base.h"
#include "battle/units/summoner/summoner_base.h"
#include "core/global/global_data.h"
#include "core/notices.h"
#include "core/texts/text.h"
#include "data/battle/coming_battle.h"
#include "data/model/pets/pet_data.h"
#include "data/model/user_data.h"
#include "engine/text/format.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/label.h"
#include "screens/battlescene/hud/commands/battle_choice.h"
#include "ui/notices/refuse.h"
#include "ui/pets/pet_portrait.h"
#include "ui/pieces/button_face.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/list/card_cell.h"
#include "ui/screen_hooks.h"

COMPONENT(SummonPanel)

namespace {
// Compares addresses, not ids: a unit counts only if it refers to this very PetData. The cast
// gives null for an empty cell and for a unit that is no pet, so both are passed over.
bool Stands(const PlayerMgrBase& side, const PetData& pet) {
    return std::ranges::any_of(side.cells, [&](const BoardCell& cell) {
        const auto* unit = dynamic_cast<const PetBase*>(cell.unit.get());
        return unit && &unit->GetPetData() == &pet;
    });
}
}  // namespace

void SummonPanel::Created() {
    _SummonGrid->chosen.Add({this, &SummonPanel::Choose});
}

std::vector<std::shared_ptr<PetData>> SummonPanel::Pets() {
    std::vector<std::shared_ptr<PetData>> pets;
    if (const PlayerMgrBase* side = PlayerMgrBase::OfPlayer())
        for (const auto& [uid, pet] : side->loadout.petDatas) pets.push_back(pet);
    return pets;
}

// CanSummon alone decides; the rest only finds the words for a no. Without a player side the list
// is empty as well, and the answer is that there is nobody to call.
std::string SummonPanel::WhyNobodyComes() const {
    const PlayerMgrBase* side = PlayerMgrBase::OfPlayer();
    if (side && side->CanSummon()) return "";
    const auto pets = Pets();
    if (pets.empty()) return DisplayText("부를 소환수가 없어요.");
    // A pet that is only placed counts as free here, since just Summon is ruled out. States
    // Summon, Summon, None blame the mana; three times Summon says that all have come.
    const bool isAnyFree =
        std::ranges::any_of(pets, [](const auto& pet) { return pet->summonState != SummonState::Summon; });
    return DisplayText(isAnyFree ? "마나가 부족합니다."
                                 : "모두 이미 나왔어요. 쓰러진 친구는 다음 전투에 돌아와요.");
}

// Whatever stands on a cell and is not the summoner herself counts as company. Without a side she
// is alone.
bool SummonPanel::IsAlone() const {
    const PlayerMgrBase* side = PlayerMgrBase::OfPlayer();
    return !side || std::ranges::none_of(side->cells, [side](const BoardCell& cell) {
        return cell.unit && cell.unit.get() != side->_Summoner.get();
    });
}

// Without a side this is false, although IsAlone is true then.
bool SummonPanel::LeavesHerAlone() const {
    const PlayerMgrBase* side = PlayerMgrBase::OfPlayer();
    return side && side->_TempSummonPet.empty() && BattleMgrBase::Instance->isSummon && IsAlone();
}

void SummonPanel::ExplainMana() const {
    Data::GlobalData& global = *Data::GlobalData::Instance();
    const bool isNewHere = !Data::UserData::Instance().HasCleared(comingBattle.stageIdx);
    if (global.appData.isHalfManaTold || !isNewHere || !IsLaterCheaper()) return;
    // Marked as told before the dialog opens, so a further Refresh cannot open a second one.
    global.Change(&Data::AppData::isHalfManaTold, true);
    ScreenHooks::ShowDialog(DisplayText("한꺼번에 부를수록 소환마력이 더 든다네. 남은 친구는 나중에 부르게. "
                                        "집중하면 금방 찬다네!"),
                            {}, false);
}

void SummonPanel::Fill() {
    pets_ = Pets();
    // Counts only pets in state None; with a single one waiting the button is hidden.
    _WholeTeam->SetActive(std::ranges::count(pets_, SummonState::None, &PetData::summonState) > 1);
    _SummonGrid->Fill<BattleChoice>(pets_.size(), {this, &SummonPanel::ShowPet});
    ShowTeamPrice();
    ShowDone();
    ShowNextStep();
}

void SummonPanel::Refresh() {
    _SummonGrid->Refresh();
    ShowTeamPrice();
    ShowDone();
    ShowNextStep();
    // Fill leaves this out, so opening the panel does not bring up the dialog.
    ExplainMana();
}

void SummonPanel::OnWholeTeam() {
    const auto isAny = [this](SummonState state) {
        return std::ranges::count(pets_, state, &PetData::summonState) > 0;
    };
    // Has to come before WhyNobodyComes, which takes placed pets for free ones: with TempSummon,
    // TempSummon, Summon and nothing more to summon it would blame the mana, though nobody is left
    // to place.
    if (isAny(SummonState::TempSummon) && !isAny(SummonState::None)) return Refuse("모두 자리에 섰어요.");
    if (const std::string reason = WhyNobodyComes(); !reason.empty()) return Notices::ShowRefusal(reason);
    BattleMgrBase::Instance->OnClickTeam();
}

void SummonPanel::ShowTeamPrice() {
    const PlayerMgrBase* side = PlayerMgrBase::OfPlayer();
    const PlayerMgrBase::Coming coming = side ? side->WholeTeam() : PlayerMgrBase::Coming();
    const auto waiting =
        static_cast<size_t>(std::ranges::count(pets_, SummonState::None, &PetData::summonState));
    // If 2 of 3 waiting pets would come, the label reads 2/3; if 3 of 3, it says all. It says all
    // as well when nobody would come, and then a price of 0 hides the cost.
    const bool isAll = coming.pets.empty() || coming.pets.size() >= waiting;
    _WhoComes->SetText(isAll ? "모두" : Format("{0}/{1}", coming.pets.size(), waiting));
    _TeamCost->SetActive(coming.price > 0);
    // With what several at once cost beside their own prices.
    _CostText->SetText(Format("{0:n0}", coming.price));
}

// Placed pets make the button go on with the summoning. Otherwise it leads back, and its words
// warn when that would leave the summoner by herself.
void SummonPanel::ShowDone() {
    const PlayerMgrBase* side = PlayerMgrBase::OfPlayer();
    const bool isAnyPlaced = side && !side->_TempSummonPet.empty();
    _Done->SetText(isAnyPlaced ? "소환" : LeavesHerAlone() ? "혼자 싸우기" : "취소");
    _Done->SetMeaning(isAnyPlaced ? ButtonFace::Meaning::GoesOn : ButtonFace::Meaning::LeadsBack);
}

void SummonPanel::ShowNextStep() {
    const PlayerMgrBase* side = PlayerMgrBase::OfPlayer();
    const bool isPicked = side && side->pickedPet != 0;
    const bool isAnyPlaced = side && !side->_TempSummonPet.empty();
    // Stays 0 unless a pet is picked, so the line about the extra cost needs both a pick and a
    // surcharge above 0.
    const int more = isPicked ? side->GetSummonPlusMp() : 0;
    if (more > 0) return _NextStep->SetText(Format(DisplayText("하나 더: 비용 +{0}"), more));
    // The first case that fits wins. The hint about the next turn stands before the one to press
    // the button, because both can hold once somebody is placed. If nobody can come, the line
    // stays blank.
    _NextStep->SetText(isPicked                   ? "빛나는 자리로!"
                       : IsLaterCheaper()         ? "다음 친구는 다음 차례에!"
                       : isAnyPlaced              ? "소환을 누르세요!"
                       : WhyNobodyComes().empty() ? "친구를 누르세요."
                                                  : "");
}

// Looks for a waiting pet that fails IsEnoughSummonMP but passes IsEnoughMP at the same price.
// With nobody placed the answer is no.
bool SummonPanel::IsLaterCheaper() const {
    const PlayerMgrBase* side = PlayerMgrBase::OfPlayer();
    return side && !side->_TempSummonPet.empty() && std::ranges::any_of(pets_, [side](const auto& pet) {
               return pet->summonState == SummonState::None && !side->IsEnoughSummonMP(pet->summonMP) &&
                      side->IsEnoughMP(pet->summonMP);
           });
}

void SummonPanel::ShowPet(BattleChoice& cell, int index) {
    const PetData& pet = *pets_[static_cast<size_t>(index)];
    CardCell& card = cell.Card();
    auto& portrait = *card.Owner().Get<PetPortrait>();
    portrait.SetPetInfo(pets_[static_cast<size_t>(index)]);
    portrait.SetEntryMark(false);  // all of them are in the deck

    const PlayerMgrBase* side = PlayerMgrBase::OfPlayer();
    const bool isFree = pet.summonState == SummonState::None;
    const bool isEnough = side && side->IsEnoughSummonMP(pet.summonMP);
    card.Set(CardCell::Mark::Selected, side && side->pickedPet == pet.uid());
    // A pet in state Summon that no longer stands on the board gets no tick but is still dimmed
    // below, which tells the fallen from those who fight.
    card.Set(CardCell::Mark::Ticked,
             pet.summonState == SummonState::TempSummon || (side && Stands(*side, pet)));
    // A waiting pet is dimmed when the mana falls short, a placed one is not, and a summoned one
    // is in either case.
    card.Set(CardCell::Mark::Disabled, isFree ? !isEnough : pet.summonState == SummonState::Summon);
    // The surcharge is part of the price shown: 30 with 10 more gives 40. Pets that do not wait
    // get 0.
    cell.SetCost(isFree && side ? pet.summonMP + side->GetSummonPlusMp() : 0, isEnough);
}

void SummonPanel::Choose(int index) {
    const PetData& pet = *pets_[static_cast<size_t>(index)];
    const PlayerMgrBase* side = PlayerMgrBase::OfPlayer();
    if (!side || pet.summonState == SummonState::Summon) return;
    // Only a waiting pet has to be affordable. A placed one goes through to the battle manager
    // even when the mana is used up.
    if (pet.summonState == SummonState::None && !side->IsEnoughSummonMP(pet.summonMP))
        return Refuse("마나가 부족합니다.");
    BattleMgrBase::Instance->OnClickPetItem(pet.uid());
    Touch::PauseAfterClick();  // a double tap picks, too
}
