#include "screens/battlescene/end/battle_level_up_popup.h"

#include "core/global/global_data.h"
#include "engine/text/format.h"
#include "engine/toolkit/touch/button.h"
#include "engine/toolkit/widget/label.h"
#include "ui/pets/pet_portrait.h"

namespace BattleUI {

COMPONENT(BattleCharaInfo)
COMPONENT(BattleLevelUpPopup)

namespace {

constexpr int PetBasicState::*STATS[] = {&PetBasicState::STR, &PetBasicState::ITL, &PetBasicState::CON,
                                         &PetBasicState::AGI, &PetBasicState::DEF};

void Write(const Ref<Label>& label, const std::string& text) {
    if (label) label->SetText(text);
}

}  // namespace

// ---- The stats of a pet ----------------------------------------------------------------------------

void BattleCharaInfo::SetBattleCharaInfo(const PetData& pet, const cexp_info& expInfo) {
    Write(_Name, pet.GetName());
    Write(_Level, Format("Lv.{0}", expInfo.curLevel));
    const PetBasicState state = pet.GetBasicState(expInfo.curLevel);
    const Ref<Label>* labels[] = {&_STR, &_ITL, &_CON, &_AGI, &_DEF};
    for (size_t i = 0; i < std::size(STATS); ++i)
        Write(*labels[i], Format("{0:n0}", state.*STATS[i] / Data::GlobalData::STATUS_RATE));
}

void BattleCharaInfo::SetCompareState(const PetData& pet, const cexp_info& expInfo, int upLevel) {
    Write(_Name, pet.GetName());
    Write(_Level, Format("Lv.{0}[8BE79B]({1}▲)[-]", expInfo.curLevel + upLevel, upLevel));
    const PetBasicState before = pet.GetBasicState(expInfo.curLevel);
    const PetBasicState after = pet.GetBasicState(expInfo.curLevel + upLevel);
    const Ref<Label>* labels[] = {&_STR, &_ITL, &_CON, &_AGI, &_DEF};
    for (size_t i = 0; i < std::size(STATS); ++i) {
        const int now = after.*STATS[i] / Data::GlobalData::STATUS_RATE;
        const int gained = now - before.*STATS[i] / Data::GlobalData::STATUS_RATE;
        Write(*labels[i], Format("{0:n0}[8BE79B]({1}▲)[-]", now, gained));
    }
}

// ---- The popup -------------------------------------------------------------------------------------

void BattleLevelUpPopup::Created() {
    if (_PetListView) _PetListView->chosen.Add({this, &BattleLevelUpPopup::SetCharacterInfo});
}

void BattleLevelUpPopup::Open(std::vector<ExpGain> pets, int first) {
    pets_ = std::move(pets);
    _SelectedPet = first;
    Popup::Open();
}

void BattleLevelUpPopup::Opened() {
    if (_PetListView) _PetListView->Fill<PetPortrait>(pets_.size(), {this, &BattleLevelUpPopup::ShowPet});
    SetCharacterInfo(_SelectedPet);
}

void BattleLevelUpPopup::ShowPet(PetPortrait& cell, int index) {
    const ExpGain& grown = pets_[static_cast<size_t>(index)];
    cell.SetPetInfo(grown.pet);
    cell.SetEntryMark(false);
    cell.SetPortraitLevel(grown.info.nowLevel);
    cell.SetSelected(index == _SelectedPet);
}

void BattleLevelUpPopup::SetCharacterInfo(int index) {
    if (static_cast<size_t>(index) >= pets_.size()) return;
    _SelectedPet = index;
    _Index = 1;
    if (_PetListView) _PetListView->Refresh();
    const ExpGain& grown = pets_[static_cast<size_t>(index)];
    if (_BeforeCharInfo) _BeforeCharInfo->SetBattleCharaInfo(*grown.pet, grown.info);
    SetAfterCharInfo();
}

void BattleLevelUpPopup::SetAfterCharInfo() {
    const ExpGain& grown = pets_[static_cast<size_t>(_SelectedPet)];
    if (_AfterCharInfo) _AfterCharInfo->SetCompareState(*grown.pet, grown.info, _Index);
    if (_Prev) _Prev->SetActive(_Index > 1);
    if (_Next) _Next->SetActive(_Index < grown.info.nLevelUpCount);
}

void BattleLevelUpPopup::BtnPrevInfo() {
    if (_Index < 2) return;
    --_Index;
    SetAfterCharInfo();
}

void BattleLevelUpPopup::BtnNextInfo() {
    if (_Index >= pets_[static_cast<size_t>(_SelectedPet)].info.nLevelUpCount) return;
    ++_Index;
    SetAfterCharInfo();
}

}  // namespace BattleUI
