#include "ui/items/popups/item_sell_popup_count.h"

#include <algorithm>

#include "core/global/global_data.h"
#include "data/model/items/item_data.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "ui/items/popups/button_counter.h"
#include "ui/pieces/window/popup.h"

COMPONENT(ItemSellPopupCount)

namespace {

auto IsKeyOf(const ItemSellPopupCount::ItemRef& item) {
    return [key = item->UIdx()](const ItemSellPopupCount::ItemRef& each) { return each->UIdx() == key; };
}

}  // namespace

void ItemSellPopupCount::Open(PopupCallback ok, PopupCallback cancle) {
    _SellItemList.clear();
    isStack_ = false;
    _OKCallback = std::move(ok);
    _CancleCallback = std::move(cancle);
    if (Counter) Counter->InitButtonCounter(0, 0, {this, &ItemSellPopupCount::ValueChange});
    ShowSum();
    if (ItemCount)
        ItemCount->SetText(Format("[e5ba3e]0[-]/{0}", Data::GlobalData::Instance()->MAX_SELECT_SELL_ITEM));
    Owner().SetActive(true);
    // In a frame of its own it moves like every popup.
    if (auto* popup = Owner().Get<Popup>()) popup->Open();
}

void ItemSellPopupCount::Close() {
    _SellItemList.clear();
    if (auto* popup = Owner().Get<Popup>())
        popup->Close();
    else
        Owner().SetActive(false);
}

void ItemSellPopupCount::SetSellItem(const ItemRef& item) {
    _SellItemList = {item};
    isStack_ = true;
    if (Counter) Counter->InitButtonCounter(1, item->cnt, {this, &ItemSellPopupCount::ValueChange});
    ShowSum();
}

void ItemSellPopupCount::AddSellItemList(const ItemRef& item) {
    if (std::ranges::any_of(_SellItemList, IsKeyOf(item))) {
        Log::Error("Exist Item Error!! rIdx :", item->UIdx());
        return;
    }
    isStack_ = false;
    _SellItemList.push_back(item);
    ShowSum();
}

void ItemSellPopupCount::RemoveSellItemList(const ItemRef& item) {
    if (std::erase_if(_SellItemList, IsKeyOf(item)) == 0) {
        Log::Error("Not Exist Item Error!! rIdx :", item->UIdx());
        return;
    }
    ShowSum();
}

int ItemSellPopupCount::GetItemCount() const {
    return isStack_ && Counter ? Counter->Count : 1;
}

bool ItemSellPopupCount::RareWarning() const {
    constexpr int RARE = 4;
    return std::ranges::any_of(_SellItemList, [](const ItemRef& item) { return item->GetGrade() >= RARE; });
}

void ItemSellPopupCount::ValueChange(int) {
    ShowSum();
}

void ItemSellPopupCount::ShowSum() {
    Gold = 0;
    for (const ItemRef& item : _SellItemList) Gold += int64_t{item->GetSellMoney()} * GetItemCount();
    if (_Money) _Money->SetText(Format("{0:n0}", Gold));
    if (ItemCount)
        ItemCount->SetText(Format("[e5ba3e]{0}[-] / {1}", _SellItemList.size(),
                                  Data::GlobalData::Instance()->MAX_SELECT_SELL_ITEM));
}

void ItemSellPopupCount::BtnSell() {
    if (!_SellItemList.empty()) _OKCallback();
}

void ItemSellPopupCount::BtnCancle() {
    PopupCallback cancle = _CancleCallback;
    cancle();
    Close();
}
