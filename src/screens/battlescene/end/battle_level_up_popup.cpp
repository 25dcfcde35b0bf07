/*
 * Shows the pets that gained levels in a battle, with the stats of the selected one compared
 * before and after. Open stores the list and the first index, Opened fills the grid and selects
 * that pet, and a later choice in the grid comes through the same SetCharacterInfo. The list
 * cells, the stat panel and the arrows all depend on selectedPet_ and index_, so SetAfterCharInfo
 * brings them up to date together. The tween run_ raises index_ by itself until it ends or an
 * arrow stops it.
 */
#include "screens/battlescene/end/battle_level_up_popup.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "core/global/global_data.h"
#include "engine/layout/template.h"
#include "engine/text/format.h"
#include "engine/toolkit/touch/button.h"
#include "engine/toolkit/widget/label.h"
#include "ui/pets/pet_portrait.h"
#include "ui/pieces/stage/model_stage.h"
#include "ui/pieces/values/gauge_bar.h"

namespace BattleUI {

COMPONENT(GrownStat)
COMPONENT(BattleCharaInfo)
COMPONENT(GrownPet)
COMPONENT(BattleLevelUpPopup)

namespace {

// The order decides which row of _Stats shows which stat, and the number of entries must not
// exceed the five rows there.
constexpr int PetBasicState::* STATS[] = {&PetBasicState::STR, &PetBasicState::ITL, &PetBasicState::CON,
                                          &PetBasicState::AGI, &PetBasicState::DEF};

}  // namespace

// ---- The stats of a pet ----------------------------------------------------------------------------

void GrownStat::Show(int before, int after, float delay) {
    constexpr float LARGE = 1.3f, SHRINKS = 0.2f;
    auto points = [](int stored) {
        return static_cast<int>(std::lround(static_cast<float>(stored) / Data::GlobalData::STAT_SCALE));
    };
    _Old->SetText(Format("{0:n0}", points(before)));
    _New->SetText(Format("{0:n0}", points(after)));
    // Subtracts the rounded values, so the gain agrees with the two numbers beside it: in
    // thousandths, 1400 and 1600 show as 1 and 2 with a gain of 1, though only 200 were added.
    _Gain->SetText(Format("({0}▲)", points(after) - points(before)));
    // The row is shown anew for each level, and a shrink left from the level before would pull at
    // the same scale.
    StopTweens(*_Place);
    _Place->SetScale(Vec3(LARGE));
    Tween(*_Place).Wait(delay).ScaleTo(1, SHRINKS).Unscaled();
}

void BattleCharaInfo::SetCompareState(const PetData& pet, const cexp_info& expInfo, int upLevel,
                                      float delay) {
    constexpr float APART = 0.06f;
    _Name->SetText(pet.GetName());
    _OldLevel->SetText(Format("Lv.{0}", expInfo.curLevel));
    _Level->SetText(Format("Lv.{0}", expInfo.curLevel + upLevel));
    _LevelGain->SetText(Format("({0}▲)", upLevel));
    const PetBasicState before = pet.GetBasicState(expInfo.curLevel);
    const PetBasicState after = pet.GetBasicState(expInfo.curLevel + upLevel);
    // Each row shrinks 0.06 seconds after the one above it, so the fifth starts 0.24 seconds after
    // the first.
    for (size_t i = 0; i < std::size(STATS); ++i)
        _Stats[i]->Show(before.*STATS[i], after.*STATS[i], delay + APART * static_cast<float>(i));
}

// ---- The popup -------------------------------------------------------------------------------------

void GrownPet::Show(const ExpGain& grown, int level, bool isSelected) {
    _Portrait->SetPetInfo(grown.pet);
    _Portrait->SetEntryMark(false);
    _Portrait->SetPortraitLevel(level);
    _Portrait->SetSelected(isSelected);
    _Exp->Show(grown.after, 1);
}

void BattleLevelUpPopup::Created() {
    _PetListView->chosen.Add({this, &BattleLevelUpPopup::SetCharacterInfo});
}

void BattleLevelUpPopup::Open(std::vector<ExpGain> pets, int first) {
    pets_ = std::move(pets);
    selectedPet_ = first;
    Popup::Open();
}

void BattleLevelUpPopup::Opened() {
    constexpr float COMING = 0.22f;
    // Holds only while Opened runs: what starts in here waits for the popup to come in, and later
    // choices begin at once.
    arrives_ = COMING;
    // selectedPet_ already equals the index passed below, so a figure left standing would count as
    // the right one and stay.
    _Stage->Clear();
    _PetListView->Fill<GrownPet>(pets_.size(), {this, &BattleLevelUpPopup::ShowPet});
    SetCharacterInfo(selectedPet_);
    arrives_ = 0;
}

void BattleLevelUpPopup::ShowPet(GrownPet& cell, int index) {
    const ExpGain& grown = pets_[static_cast<size_t>(index)];
    const bool isSelected = index == selectedPet_;
    // The selected cell follows the level being looked at, the others show the level reached.
    cell.Show(grown, isSelected ? grown.info.curLevel + index_ : grown.info.nowLevel, isSelected);
}

void BattleLevelUpPopup::SetCharacterInfo(int index) {
    constexpr float LEAVING = 0.2f, AWAY = 420;
    // The cast makes a negative index huge, so one comparison refuses both ends, and an empty list
    // too.
    if (static_cast<size_t>(index) >= pets_.size()) return;
    const bool isOther = index != selectedPet_;
    selectedPet_ = index;
    // Back to the first level before the run starts, since the run only ever raises index_.
    SetAfterCharInfo(1);
    RunThroughLevels();
    Object* former = _Stage->Figure();
    // Choosing the same pet again replays its levels but leaves the figure where it is.
    if (former && !isOther) return;
    if (!former) return StandPet();
    StopTweens(*former);
    // Undoes the scale of the parent: at a scale of 200, the 420 of AWAY become a local offset of
    // 2.1.
    const float pixel = 1 / former->Parent()->Scale().y;
    Tween(*former)
        .Value(0, 1, LEAVING,
               [former, pixel](float share) {
                   const float hop = 60 * std::sin(share * std::numbers::pi_v<float>);
                   former->SetPosition(Vec3(-AWAY * share, hop, 0) * pixel);
               })
        .Unscaled()
        .Then({this, &BattleLevelUpPopup::StandPet});
}

// Takes the pet from selectedPet_ when it is called, so a choice made while the old figure was
// leaving is the one that stands.
void BattleLevelUpPopup::StandPet() {
    const PetData& pet = *pets_[static_cast<size_t>(selectedPet_)].pet;
    // Whoever has fought is at hand.
    const TemplateRef model = Template::Find(std::to_string(pet.model_idx));
    // A model that is not at hand comes through ShowPet, which gets Jump as its callback; one that
    // is at hand jumps right below.
    if (!model) return _Stage->ShowPet(pet, {this, &BattleLevelUpPopup::Jump});
    _Stage->SetFoot(std::to_string(pet.grade));
    Jump(_Stage->Show(*model));
}

void BattleLevelUpPopup::Jump(Object& figure) {
    constexpr float SECONDS = 0.5f, HIGH = 40;
    const float pixel = 1 / figure.Parent()->Scale().y;
    Tween(figure)
        .Wait(arrives_)
        .Value(0, 1, SECONDS,
               [&figure, pixel](float share) { figure.SetPosition({0, HIGH * Bow(share) * pixel, 0}); })
        .Unscaled();
}

// index runs from 1 to nLevelUpCount. With a single level there is nothing to leaf through and
// both arrows vanish; otherwise each goes dead at its end.
void BattleLevelUpPopup::SetAfterCharInfo(int index) {
    index_ = index;
    const ExpGain& grown = pets_[static_cast<size_t>(selectedPet_)];
    const int levels = grown.info.nLevelUpCount;
    _CharInfo->SetCompareState(*grown.pet, grown.info, index_, arrives_);
    _PetListView->Refresh();
    for (const Ref<Button>& arrow : {_Prev, _Next}) arrow->Owner().SetActive(levels > 1);
    _Prev->SetInteractive(index_ > 1);
    _Next->SetInteractive(index_ < levels);
}

// One after another, so that what they have given altogether is there to be read.
void BattleLevelUpPopup::RunThroughLevels() {
    constexpr float PAUSE = 0.6f, EACH = 0.3f, LONGEST = 1.5f;
    const int levels = pets_[static_cast<size_t>(selectedPet_)].info.nLevelUpCount;
    // Stopped before the early return, or the run of the pet before could push index_ past the
    // single level of this one.
    run_.Stop();
    if (levels < 2) return;
    run_ = Tween(*this);
    // Four levels take 0.3 * 3 = 0.9 seconds; from six on the time stays at 1.5.
    run_.Wait(arrives_ + PAUSE)
        .Value(1, static_cast<float>(levels), std::min(EACH * static_cast<float>(levels - 1), LONGEST),
               [this](float level) {
                   // The cast cuts off the fraction, so a level shows once it is fully reached,
                   // and the comparison keeps the frames between from filling the panel again.
                   if (const int index = static_cast<int>(level); index > index_) SetAfterCharInfo(index);
               })
        .Unscaled();
}

void BattleLevelUpPopup::BtnPrevInfo() {
    // Otherwise the run would go on raising the level against the player's choice.
    run_.Stop();
    if (index_ > 1) SetAfterCharInfo(index_ - 1);
}

void BattleLevelUpPopup::BtnNextInfo() {
    run_.Stop();
    if (index_ < pets_[static_cast<size_t>(selectedPet_)].info.nLevelUpCount) SetAfterCharInfo(index_ + 1);
}

}  // namespace BattleUI
