/*
 * Shows one pet with its model, stats and equipment, and leads on to evolution, the choice of
 * skills, the book and decomposing. Refresh draws all of it from pet_, and Frame calls it again
 * when signals tell of new or newly worn equipment. If the window is hidden with a pet in it,
 * wasLeft_ makes Shown look that pet up anew. The buttons depend on ways, which has to be filled
 * before a pet is drawn.
 */
#include "screens/roster/pets/pet_info.h"

#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/growth/evolution.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/pets.h"
#include "engine/text/format.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/label.h"
#include "screens/roster/items/equip_item_list_mgr.h"
#include "screens/roster/pets/parting.h"
#include "screens/roster/pets/pet_equip_slot_view.h"
#include "screens/roster/pets/pet_status.h"
#include "ui/items/list/item_list_view.h"
#include "ui/items/list/sorting_item.h"
#include "ui/items/popups/sell_confirm_popup.h"
#include "ui/notices/refuse.h"
#include "ui/pieces/button_face.h"
#include "ui/pieces/list/tab_bar.h"
#include "ui/pieces/stage/model_stage.h"
#include "ui/popup/asked_about.h"

COMPONENT(PetInfo)

namespace {

EvolutionState StateOf(const PetData& pet) {
    const auto& rules = DataManager::Instance()._AltarTable;
    // Without the altar's table no pet counts as ready.
    return rules ? EvolutionStateOf(pet, *rules) : EvolutionState::NotYet;
}

}  // namespace

void PetInfo::Created() {
    _PetEquipListView->SetMaxCount(Data::GlobalData::Instance()->MAX_PET_EQUIP_ITEM);
    _PetEquipSlotView->SetItemListMgr(*_PetEquipListMgr);
    _PetEquipListMgr->SetShowTooltip(true, ItemTooltip::TYPE::NORMAL, true, true);
    _ToggleTab->Open<PetInfoTab>({this, &PetInfo::ChangeToggleTab});
    BagMainSignals::SellFrom.Add({this, &PetInfo::Sell});
}

void PetInfo::Open(const std::shared_ptr<PetData>& pet) {
    Show(pet);
    _ToggleTab->Choose(PetInfoTab::Info);
}

void PetInfo::Close() {
    // The pet goes first: if closing leads to Hidden, that finds none and does not set wasLeft_
    // again. Shown relies on this, as it reads pet_ whenever the flag is set.
    pet_ = nullptr;
    wasLeft_ = false;
    _PetModel->Clear();
    PetView::Close();
}

// Much may have happened to the pet while another window was open.
void PetInfo::Shown() {
    // A first opening ends here, since Open brings the pet itself.
    if (!std::exchange(wasLeft_, false)) return;
    RefreshPetWeaponList.Raise();
    const auto& pets = Data::UserData::Instance()._PetList;
    // The pet is sought by its number because its record may have been replaced or removed
    // meanwhile. If it is gone the first owned one takes its place.
    if (const auto now = Data::UserData::Instance().GetPetData(pet_->uid()))
        Show(now);
    else if (!pets.empty())
        Show(pets.begin()->second);
}

// It stays on its pet.
void PetInfo::Hidden() {
    wasLeft_ = pet_ != nullptr;
    if (pet_) PetInfoBottomSignals::SelectShowPetIdx.Raise(pet_->uid());
    // 0 stands for no pet on show.
    OpenPet.Raise(0);
}

void PetInfo::Refresh() {
    _PetModel->ShowPet(*pet_);
    _PetEquipListMgr->SetEquipTarget(pet_);
    OpenPet.Raise(pet_->uid());
    _PetEquipSlotView->SetEquipSlotView(pet_->uid());
    ShowWays();
    _PetStatus->SetPetStatus(pet_);
    _AttackPoint->SetText(Format("{0:n0}", pet_->GetAttackPower()));
}

void PetInfo::ShowWays() {
    const EvolutionState state = StateOf(*pet_);
    const bool isReady = state == EvolutionState::Ready;
    // At most one of the two evolution buttons appears. A pet that is ready while ways.evolve is
    // unset gets neither.
    _EvolutionBtn->SetActive(isReady && ways.evolve);
    _EvolutionInfoBtn->Owner().SetActive(!isReady && ways.showEvolution);
    _EvolutionInfoBtn->SetText(state == EvolutionState::FinalForm ? "완전체" : "진화 정보");
    _OpenChoice->SetActive(pet_->status() > 0 && ways.chooseSkills);
    _BookBtn->SetActive(static_cast<bool>(ways.showInBook));
}

void PetInfo::BtnEvolutionInfo() {
    if (!pet_) return;
    // The state is worked out anew at the touch, so a pet that has become ready goes to the altar.
    if (StateOf(*pet_) != EvolutionState::Ready) return ways.showEvolution(pet_->idx());
    GoToAltar(ways.evolve);
}

void PetInfo::BtnChooseSkills() {
    if (pet_) GoToAltar(ways.chooseSkills);
}

void PetInfo::GoToAltar(const Callback<void(const std::shared_ptr<PetData>&)>& altar) {
    // Close sets pet_ to null, so the altar needs this copy.
    const auto pet = pet_;
    Touch::PauseAfterClick();  // the altar's button comes to lie under the finger
    Close();
    altar(pet);
}

void PetInfo::BtnPetBook() {
    if (pet_) ways.showInBook(pet_->idx());
}

void PetInfo::ChangeToggleTab(PetInfoTab tab) {
    _InfoPage->SetActive(tab == PetInfoTab::Info);
    _EquipPage->SetActive(tab == PetInfoTab::Equip);
    // A sale picks from the equipment list, so it ends when that page is left.
    if (tab != PetInfoTab::Equip) return _PetEquipListMgr->CloseSellPopup();
    if (_SortingItem) _SortingItem->InitCheck();
    ListEquipment();
}

void PetInfo::ListEquipment() {
    _PetEquipListView->InitListView(ItemTab::PET_EQUIP);
}

void PetInfo::BtnPetDecome() {
    if (!pet_ || !pet_->HasSpecies()) return;
    const std::string_view hindrance =
        Parting::Hindrance(*pet_, Data::GlobalData::Instance()->representPetUID, Parting::First::Lock);
    // Being locked is named before being the representative here, and the question does not open
    // at all.
    if (!hindrance.empty()) return Refuse(hindrance);
    const bool isRare = pet_->petTableData->m_bpetgrade > static_cast<int>(Data::Grade::UNIQUE);
    _DecomConfirmPopup->ShowAbout({Subject(*pet_)});
    _DecomConfirmPopup->Open(
        DisplayText("소환수 분해"),
        Parting::ReleaseQuestion("소환수를 분해하시겠습니까?\n분해시 착용중이던 소환 수 장비는 파괴 됩니다.",
                                 {pet_}),
        DisplayText("레어 소환수가 포함되어 있습니다."), 0, isRare, {this, &PetInfo::DecomItemOK}, {});
}

void PetInfo::DecomItemOK() {
    // The pet is read when the player agrees, not when the question opened, and is null if the
    // window was closed in between.
    if (pet_) Parting::Decompose({pet_});
}

void PetInfo::Sell(ItemTab list) {
    // Created subscribes once and for all, so the signal also arrives while the window is hidden
    // or when another list is meant.
    if (!Owner().IsShown() || list != ItemTab::PET_EQUIP) return;
    _ToggleTab->Choose(PetInfoTab::Equip);
    _PetEquipListMgr->ShowSellPopup();
}

void PetInfo::Frame() {
    // Both signals are taken before they are tested. Joined by || the second would stay raised
    // whenever the first was, and cause another refresh in the next frame.
    const bool isListNew = RefreshPetWeaponList.Take(), isWornNew = RefreshPetEquipItem.Take();
    // A hidden page needs no filling now, as ChangeToggleTab does it on opening.
    if (isListNew && _EquipPage->ActiveSelf()) ListEquipment();
    if ((isListNew || isWornNew) && pet_) Refresh();
}
