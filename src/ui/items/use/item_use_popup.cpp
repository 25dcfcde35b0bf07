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
    _Title->SetText(title);
    _Name->SetText(ItemData->GetName());
    SetHint("");
    _ItemPortrait->SetItemInfo(ItemData);
    ButtonCounter::ValueChange changed;
    if (conditionCheck) changed = {this, &ItemUsePopup::ShowEffect};
    _ButtonCounter->InitButtonCounter(1, most, changed);
}

void ItemUsePopup::Created() {
    if (!act.empty()) _Act->SetText(act);
}

void ItemUsePopup::Frame() {
    if (IsOpen() && GetItemCount() == 2) ScreenHooks::ReachMoment(TourMoment::TwoCounted);
}

void ItemUsePopup::ShowEffect(int count) {
    SetHint(ItemUse::EffectOf(*ItemData, count));
}

int64_t ItemUsePopup::ItemUID() const {
    return ItemData ? ItemData->UIdx() : 0;
}
int ItemUsePopup::GetItemCount() const {
    return _ButtonCounter->Count;
}
void ItemUsePopup::SetStartCount(int count) {
    _ButtonCounter->SetStartCount(count);
}
void ItemUsePopup::SetMaxCount(int count) {
    _ButtonCounter->SetMaxCount(count);
}
void ItemUsePopup::SetMinCount(int count) {
    _ButtonCounter->SetMinCount(count);
}
void ItemUsePopup::SetHint(const std::string& text) {
    _Hint->SetText(text);
}

void ItemUsePopup::BtnOk() {
    const ItemOpenCallback callback = _Callback;
    callback(ItemData, GetItemCount());
    Close();
}
