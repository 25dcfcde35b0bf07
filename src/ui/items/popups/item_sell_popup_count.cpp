/*
 * Drives the sale panel of an item list, whose pick alone decides what is sold. When the pick
 * changes, ShowSum works out the gold and sets the counter; when the counter changes, ValueChange
 * writes the count into the pick. This does not go round in circles, because ShowSum sets the
 * counter through methods that do not call back.
 */
#include "ui/items/popups/item_sell_popup_count.h"

#include "core/global/global_data.h"
#include "data/model/items/item_data.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "ui/items/list/item_list_view.h"
#include "ui/items/popups/button_counter.h"
#include "ui/notices/refuse.h"
#include "ui/pieces/button_face.h"
#include "ui/pieces/window/popup.h"

COMPONENT(ItemSellPopupCount)

void ItemSellPopupCount::Open(ItemListView& list, PopupCallback ok, PopupCallback cancle) {
    if (list_.get() != &list) list.pick.changed.Add({this, &ItemSellPopupCount::ShowSum});
    list_ = &list;
    okCallback_ = std::move(ok);
    cancelCallback_ = std::move(cancle);
    // By now list_ must be set: the counter tells its first count at once, and ValueChange reads
    // the pick through list_.
    if (Counter) Counter->InitButtonCounter(0, 0, {this, &ItemSellPopupCount::ValueChange});
    ShowSum();
    Owner().SetActive(true);
    // In a frame of its own it moves like every popup.
    if (auto* popup = Owner().Get<Popup>()) popup->Open();
}

void ItemSellPopupCount::Close() {
    if (auto* popup = Owner().Get<Popup>())
        popup->Close();
    else
        Owner().SetActive(false);
}

bool ItemSellPopupCount::RareWarning() const {
    return list_->HasPickedRare();
}

void ItemSellPopupCount::ValueChange(int count) {
    const auto& picked = list_->pick.Entries();
    if (!picked.empty()) list_->pick.Set(picked.front().key, count);
}

void ItemSellPopupCount::ShowSum() {
    const auto picked = list_->PickedItems();
    Gold = 0;
    // Widened before multiplying: 50,000 pieces at 100,000 each bring 5,000,000,000, more than 32
    // bits hold.
    for (const auto& [item, count] : picked) Gold += int64_t{item->GetSellMoney()} * count;
    _Money->SetText(Format("{0:n0}", Gold));
    if (ItemCount)
        ItemCount->SetText(Format("[e5ba3e]{0}[-] / {1}", picked.size(),
                                  Data::GlobalData::Instance()->MAX_SELECT_SELL_ITEM));
    _Sell->SetOff(picked.empty());
    if (!Counter) return;
    Counter->SetMaxCount(picked.empty() ? 0 : picked.front().item->cnt);
    Counter->SetStartCount(picked.empty() ? 0 : picked.front().count);
}

void ItemSellPopupCount::BtnSell() {
    if (list_->PickedItems().empty()) return Refuse("아이템을 선택해 주세요.");
    okCallback_();
}

void ItemSellPopupCount::BtnCancle() {
    // Called as a copy, since the callback may open the panel again and so replace the member
    // during the call.
    PopupCallback cancle = cancelCallback_;
    cancle();
    Close();
}
