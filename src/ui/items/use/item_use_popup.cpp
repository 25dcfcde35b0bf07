#include "ui/items/use/item_use_popup.h"

#include "data/model/items/item_data.h"
#include "ui/items/item_portrait.h"
#include "ui/items/popups/button_counter.h"
#include "ui/items/use/item_use.h"
#include "ui/pieces/button_face.h"
#include "ui/pieces/label_localize.h"
#include "ui/screen_hooks.h"

COMPONENT(ItemUsePopup)

void ItemUsePopup::Open(ItemRef item, const std::string& title, bool conditionCheck,
                        ItemOpenCallback callback) {
    ScreenHooks::ReachMoment(TourMoment::CountAsked);
    if (!item) return;
    const int most = conditionCheck ? ItemUse::MostOf(*item) : item->cnt;
    if (most <= 0) return;
    ItemData = std::move(item);
    _Callback = std::move(callback);
    Popup::Open();
    if (_Title) _Title->SetText(title);
    if (_Name) _Name->SetText(ItemData->GetName());
    if (_ItemPortrait) _ItemPortrait->SetItemInfo(ItemData);
    if (_ButtonCounter) _ButtonCounter->InitButtonCounter(1, most);
}

void ItemUsePopup::Created() {
    if (_Act && !act.empty()) _Act->SetText(act);
}

void ItemUsePopup::Frame() {
    if (IsOpen() && GetItemCount() == 2) ScreenHooks::ReachMoment(TourMoment::TwoCounted);
}

int64_t ItemUsePopup::ItemUID() const {
    return ItemData ? ItemData->UIdx() : 0;
}
int ItemUsePopup::GetItemCount() const {
    return _ButtonCounter ? _ButtonCounter->Count : 0;
}
void ItemUsePopup::SetStartCount(int count) {
    if (_ButtonCounter) _ButtonCounter->SetStartCount(count);
}
void ItemUsePopup::SetMaxCount(int count) {
    if (_ButtonCounter) _ButtonCounter->SetMaxCount(count);
}
void ItemUsePopup::SetMinCount(int count) {
    if (_ButtonCounter) _ButtonCounter->SetMinCount(count);
}

void ItemUsePopup::BtnOk() {
    const ItemOpenCallback callback = _Callback;
    callback(ItemData, GetItemCount());
    Close();
}
