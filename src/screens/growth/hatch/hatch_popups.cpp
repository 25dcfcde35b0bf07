/*
 * Two popups lead a moonstone into a nest: the first lets the player pick one from the list, the
 * second asks whether it hatches in its own time or for tickets. Neither sends anything itself;
 * each hands the stone to the callback given to Open. The list keeps the choice in SelectedItem,
 * and the first popup reads it from there when its button is pressed.
 */
#include "screens/growth/hatch/hatch_popups.h"

#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/growth/hatching.h"
#include "data/model/user_data.h"
#include "data/tables/rows/pets.h"
#include "data/texts/data_string_converter.h"
#include "engine/text/format.h"
#include "ui/items/item_portrait.h"
#include "ui/notices/refuse.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/price_label.h"

using Data::UserData;

COMPONENT(HatchMonsterListMgr)
COMPONENT(HatchMonsterSelectPopup)
COMPONENT(HatchSelectPopup)

void HatchMonsterListMgr::ItemTouch(const ItemRef& item) {
    ListItemMgrBase::ItemTouch(item);
    // This follows the base call, so no tooltip stays open whatever the base has done. The marks
    // are cleared before the new pick is set, which leaves one stone ticked.
    if (ItemTooltip* tooltip = ItemTooltip::Instance()) tooltip->Hide();
    ClearSelectMark();
    ClearSellCheckMark();
    View()->pick.Set(item->UIdx());
    // ShowChosen reads SelectedItem, so it has to be set before that call.
    SelectedItem = item;
    ShowChosen();
}

// This sets no choice of its own; the labels are written again from whatever SelectedItem holds
// after the base call.
void HatchMonsterListMgr::ItemLongPress(const ItemRef& item) {
    ListItemMgrBase::ItemLongPress(item);
    ClearSellCheckMark();
    ShowChosen();
}

void HatchMonsterListMgr::TooltipOff() {
    ListItemMgrBase::TooltipOff();
    ShowChosen();
}

void HatchMonsterListMgr::ShowChosen() {
    if (!SelectedItem) {
        _Name->SetText("");
        _Time->SetText("");
        return;
    }
    // The closing "[-]" ends the colour that the grade's prefix begins.
    _Name->SetText(DataStringConverter::GetGradeColor(SelectedItem->GetGrade()) + SelectedItem->GetName() +
                   "[-]");
    const auto rules = Hatching::RulesOf(SelectedItem->sidx);
    _Time->SetText(DisplayText("걸리는 시간") + " " +
                   DataStringConverter::GetLengthString(rules ? rules->m_nhatchtime : 0));
}

void HatchMonsterSelectPopup::Open(Chosen chosen) {
    Callback_ = std::move(chosen);
    Popup::Open();
}

void HatchMonsterSelectPopup::Opened() {
    ItemListView->InitListView(ItemTab::HATCHING_STONE);
    HatchMonsterListMgr->SetShowTooltip(true, ItemTooltip::TYPE::SIMPLE, false, false);
    // The first stone is touched as if by the player, so the popup starts with a choice, its tick
    // and its labels. This needs the list to be filled already.
    if (const ItemPortrait* first = ItemListView->First()) HatchMonsterListMgr->ItemTouch(first->ItemData);
}

void HatchMonsterSelectPopup::BtnOK() {
    if (!IsOpen()) return;
    // With no room for another pet the popup closes without calling back. With no stone chosen it
    // stays open, as the return skips the Close at the end.
    if (!UserData::Instance().CheckPetCount(false)) {
        Notices::ShowRefusal(Format(DisplayText("최대 {0:n0}마리 까지 보유할 수 있습니다."),
                                    Data::GlobalData::Instance()->MAX_PET));
    } else {
        const auto stone = HatchMonsterListMgr->SelectedItem;
        if (!stone) return;
        Callback_(stone);
    }
    Close();
}

void HatchSelectPopup::Open(const StoneRef& stone, PopupCallbackObj<StoneRef> normal,
                            PopupCallbackObj<StoneRef> ticket) {
    Popup::Open();
    itemData_ = stone;
    normalHatchCallback_ = std::move(normal);
    ticketHatchCallback_ = std::move(ticket);
    ItemPortrait->SetItemInfo(stone);
    ItemPortrait->HideItemCount();
    ItemName->SetText(stone->GetName());
    const auto rules = Hatching::RulesOf(stone->sidx);
    // A stone without rules shows 0 tickets here, but BtnTicketHatch still refuses it.
    _TicketCount->ShowItem(HATCH_TICKET_ITEM_INDEX, rules ? rules->m_bthatchticket : 0);
    const auto tickets = UserData::Instance().GetItemUsingIdx(HATCH_TICKET_ITEM_INDEX);
    _Owned->SetText(Format(DisplayText("지금 바로 (보유 {0:n0}장)"), tickets ? tickets->cnt : 0));
    _Time->SetText(DataStringConverter::GetLengthString(rules ? rules->m_nhatchtime : 0));
}

void HatchSelectPopup::BtnNormalHatch() {
    if (!IsOpen()) return;
    normalHatchCallback_(itemData_);
    Close();
}

void HatchSelectPopup::BtnTicketHatch() {
    if (!IsOpen()) return;
    const auto rules = Hatching::RulesOf(itemData_->sidx);
    const auto tickets = UserData::Instance().GetItemUsingIdx(HATCH_TICKET_ITEM_INDEX);
    // The tickets are counted anew at the press, not taken from the label. At a price of 3, owning
    // 2 is refused and the popup stays open, so the other way can still be chosen; owning 3 goes
    // through. No ticket item at all is refused too.
    if (!rules || !tickets || tickets->cnt < rules->m_bthatchticket) return Refuse("부화권이 부족합니다.");
    ticketHatchCallback_(itemData_);
    Close();
}
