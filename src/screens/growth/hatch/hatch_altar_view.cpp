/*
 * Fills a grid with the player's nests and turns a touch on one into what its state allows: a
 * popup that ends in a request, or a request at once. Slot numbers count from 1 while the list and
 * the grid count from 0. Since popups answer later, selectSlot_ carries the nest from the popup's
 * opening to the request, across both stone popups. Results come back through the inherited
 * signals, which Frame picks up: it empties the nest, redraws the grid and starts the reveal,
 * whose end opens the popup that introduces the pet.
 */
#include "screens/growth/hatch/hatch_altar_view.h"

#include "core/notices.h"
#include "data/growth/hatching.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/pets.h"
#include "net/commands/pet.h"
#include "net/commands/user.h"
#include "net/http_manager.h"
#include "screens/growth/hatch/hatch_altar_slot.h"
#include "screens/growth/hatch/hatch_popups.h"
#include "screens/growth/reveal/hatch_ani_effect.h"
#include "screens/growth/reveal/hatch_complete_popup.h"
#include "ui/notices/refuse.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/popup/money_popups.h"

using Data::UserData;

COMPONENT(HatchAltarView)

namespace {

// Slot 1 gives the first entry; 0 or a number past the end gives null. The result points into the
// list itself, so that Empty can put another object there, and it must not be kept once the list
// may change.
std::shared_ptr<HatchSlotData>* Find(int slot) {
    auto& slots = UserData::Instance()._HatchSlotList;
    return slot >= 1 && slot <= static_cast<int>(slots.size()) ? &slots[static_cast<size_t>(slot - 1)]
                                                               : nullptr;
}

}  // namespace

// --- The nests ---

void HatchAltarView::InitHatchAltarView() {
    _Slots->Fill<HatchAltarSlot>(UserData::Instance()._HatchSlotList.size(),
                                 {this, &HatchAltarView::ShowSlot});
}

void HatchAltarView::RefreshHatchAltarView() {
    _Slots->Refresh(UserData::Instance()._HatchSlotList.size());
}

void HatchAltarView::ShowSlot(HatchAltarSlot& cell, int index) {
    cell.SetHatchAltarSlot(UserData::Instance()._HatchSlotList[static_cast<size_t>(index)]);
}

void HatchAltarView::TouchSlot(int slot) {
    const auto* data = Find(slot);
    if (!data) return;
    switch ((*data)->SlotState) {
        case SLOT_STATE::LOCK:
            return ShowSlotUnlockPopup(slot);
        case SLOT_STATE::ON:
            return ShowHatchMonsterSelectPopup(slot);
        case SLOT_STATE::HATCHING:
            return ShowPayHatchPopup(slot);
        case SLOT_STATE::COMPLETE:
            return BtnGetHatchCompletePet(slot);
    }
}

// --- One more nest ---

// Whichever was touched, the first locked one is next.
void HatchAltarView::ShowSlotUnlockPopup(int slot) {
    selectSlot_ = slot;
    // The price stands in the row of the nest to be opened: with 3 open, the row whose hatchunlock
    // is 4. When all rows are used up, no popup opens.
    const auto row = FindRow(DataManager::Instance()._HatchTable, &JsonData::HatchTable::hatchunlock,
                             UserData::Instance()._HatchSlotCount + 1);
    if (!row) return;
    PayPopup->ShowAbout({Subject("Altar", "hatch")});
    PayPopup->Open("부화기 해제", "잠금 된 부화기를 해제 하시겠습니까?", "확인",
                   static_cast<Data::ITEM_TYPE>(row->m_btincubatorunlockmoneytype),
                   row->m_btincubatorunlockmoney, {this, &HatchAltarView::PayPopupOK});
}

void HatchAltarView::PayPopupOK() {
    HttpManager::SendPost(P_USER_HATCH_UNLOCK{UserData::Instance()._HatchSlotCount}, LoadingOption::Full, {},
                          {PayPopup.get(), &MoneyOkCanclePopup::TellShortage});
}

// --- A moonstone goes in ---

void HatchAltarView::ShowHatchMonsterSelectPopup(int slot) {
    selectSlot_ = slot;
    // Without a stone there is nothing to choose from, so the refusal comes instead of an empty
    // list.
    if (UserData::Instance()._HatchingStoneItemList.empty())
        return Refuse("보유하고 있는 소환석이 없습니다.");
    HatchMonsterSelectPopup->Open({this, &HatchAltarView::HatchMonsterSelectPopupOK});
}

void HatchAltarView::HatchMonsterSelectPopupOK(StoneRef stone) {
    // The first popup goes before the second one comes. selectSlot_ is left alone, as both kinds
    // of hatching still need it.
    HatchMonsterSelectPopup->Close();
    HatchSelectPopup->Open(stone, {this, &HatchAltarView::NormalHatchOK},
                           {this, &HatchAltarView::TicketHatchOK});
}

void HatchAltarView::NormalHatchOK(StoneRef stone) {
    HttpManager::SendPost(P_SET_HATCHER{selectSlot_, stone->sidx, P_SET_HATCHER::HATCH_TYPE::NORMAL},
                          LoadingOption::Full);
}

void HatchAltarView::TicketHatchOK(StoneRef stone) {
    HttpManager::SendPost(P_SET_HATCHER{selectSlot_, stone->sidx, P_SET_HATCHER::HATCH_TYPE::TICKET},
                          LoadingOption::Full);
}

// --- Somebody comes out ---

void HatchAltarView::ShowPayHatchPopup(int slot) {
    const auto* data = Find(slot);
    if (!data) return;
    selectSlot_ = slot;
    // The price follows from the time left at this moment and stays fixed while the popup is open.
    // A price of 0 or a stone without rules opens nothing.
    const int price = Hatching::PriceOfFinishing((*data)->RemainTime());
    const auto rules = Hatching::RulesOf((*data)->HatchingStoneIdx);
    if (price <= 0 || !rules) return;
    PayPopup->ShowAbout({Subject(Data::ITEM_TYPE::SOUL_STONE, (*data)->HatchingStoneIdx)});
    PayPopup->Open("즉시 부화", "부화중인 부화석을 즉시 부화 하시겠습니까?", "확인",
                   static_cast<Data::ITEM_TYPE>(rules->m_bhatchmoneytype), price,
                   {this, &HatchAltarView::PayHatchPopupOK});
}

void HatchAltarView::PayHatchPopupOK() {
    HttpManager::SendPost(P_SET_HATCHER_COMPLETE{selectSlot_, P_SET_HATCHER_COMPLETE::HATCH_TYPE::CRYSTAL},
                          LoadingOption::Full, {}, {PayPopup.get(), &MoneyOkCanclePopup::TellShortage});
}

// The nest stays as it is until the next frame after the answer: no touch may reach it before.
void HatchAltarView::BtnGetHatchCompletePet(int slot) {
    HttpManager::SendPost(P_SET_HATCHER_COMPLETE{slot, P_SET_HATCHER_COMPLETE::HATCH_TYPE::NORMAL},
                          LoadingOption::Full, {}, {this, &HatchAltarView::EndWaiting});
    // The number of this overlay is kept, so that EndWaiting can tell it from one that somebody
    // else has put up since.
    overlay_ = Notices::ShowLoading(true, true);
}

// The number is cleared before anything else, which makes a second call harmless: Frame, Hidden
// and the request may each end the same wait. If overlay_ is 7 but 8 is showing by now, that one
// stays.
void HatchAltarView::EndWaiting() {
    if (const int overlay = std::exchange(overlay_, 0); overlay != 0 && overlay == Notices::overlay)
        Notices::HideLoading();
}

void HatchAltarView::Frame() {
    const int slot = CompleteSlot.Take();
    // The nest is emptied before the refresh below, so the grid already draws it without its
    // stone.
    const bool isTakenOut = slot > 0 && Empty(slot);
    // The signal is taken first in the condition. The other way round, a nest just taken out would
    // skip the Take and leave a needless refresh for the next frame.
    if (RefreshHatchSlotView.Take() || isTakenOut) {
        RefreshHatchAltarView();
        EndWaiting();
    }
    // Get leaves the pet in the signal, because ShowHatchCompletePopup takes it from there after
    // the reveal.
    const auto& pet = CompletePetData.Get();
    if (pet && (isTakenOut || slot == 0)) Reveal(*pet);
}

bool HatchAltarView::Empty(int slot) {
    auto* data = Find(slot);
    if (!data) return false;
    // The state has to be read before the new object replaces the old one.
    const SLOT_STATE before = (*data)->SlotState;
    *data = std::make_shared<HatchSlotData>(slot, false);
    // A nest still HATCHING counts as well, since paying finishes it before its time. For a nest
    // that was locked or open but unused the answer is false.
    return before == SLOT_STATE::HATCHING || before == SLOT_STATE::COMPLETE;
}

void HatchAltarView::Reveal(const PetData& pet) {
    HatchAniEffect->ShowHatchEffect(pet.petTableData->m_bpetgrade,
                                    static_cast<Data::PetRace>(pet.petTableData->m_brace),
                                    {this, [this] { ShowHatchCompletePopup(); }});
}

void HatchAltarView::ShowHatchCompletePopup() {
    // Take empties the signal, so a second call finds no pet and opens nothing.
    if (const auto pet = CompletePetData.Take()) ShowHatchCompletePopup(pet);
}

void HatchAltarView::ShowHatchCompletePopup(const std::shared_ptr<PetData>& pet) {
    HatchCompletePopup->Open(pet, {}, HatchCompletePopup::POPUP_TYPE::HATCH);
}
