/*
 * Asks for a number of one item and hands item and number to the caller's callback. Open settles
 * the upper limit and starts the counter, whose changes come back through ShowCount to renew the
 * hint and the button. What happens to the items is up to the callback.
 */
#include "ui/items/use/item_use_popup.h"

#include "data/model/items/item_data.h"
#include "ui/items/item_portrait.h"
#include "ui/items/popups/button_counter.h"
#include "ui/items/use/item_use.h"
#include "ui/notices/refuse.h"
#include "ui/pieces/button_face.h"
#include "ui/pieces/label_localize.h"
#include "ui/screen_hooks.h"

COMPONENT(ItemUsePopup)

void ItemUsePopup::Open(ItemRef item, const std::string& title, bool conditionCheck,
                        ItemOpenCallback callback) {
    ScreenHooks::ReachMoment(TourMoment::CountAsked);
    if (!item) return;
    // MostOf may tell the player why nothing can be used; the popup then stays closed and keeps
    // its former item and callback.
    const int most = conditionCheck ? ItemUse::MostOf(*item) : item->cnt;
    if (most <= 0) return;
    itemData_ = std::move(item);
    callback_ = std::move(callback);
    Popup::Open();
    _Title->SetText(title);
    _Name->SetText(itemData_->GetName());
    SetHint("");
    _ItemPortrait->SetItemInfo(itemData_);
    // This and `start_` are set before the counter starts, because ShowCount reads both.
    isUsed_ = conditionCheck;
    start_ = 0;
    _ButtonCounter->InitButtonCounter(1, most, {this, &ItemUsePopup::ShowCount});
}

void ItemUsePopup::Created() {
    if (!act.empty()) _Act->SetText(act);
}

void ItemUsePopup::Frame() {
    // Reported again in each frame for as long as the count stays at 2.
    if (IsOpen() && GetItemCount() == 2) ScreenHooks::ReachMoment(TourMoment::TwoCounted);
}

void ItemUsePopup::ShowCount(int count) {
    if (isUsed_) SetHint(ItemUse::EffectOf(*itemData_, count));
    _Act->SetOff(IsNothing());
}

int64_t ItemUsePopup::ItemUID() const {
    return itemData_ ? itemData_->UIdx() : 0;
}
int ItemUsePopup::GetItemCount() const {
    return _ButtonCounter->Count;
}
void ItemUsePopup::SetStartCount(int count) {
    // With 3 in there already, a count of 0 is an answer too: it takes them back. With none, 0 is
    // refused.
    start_ = count;
    _ButtonCounter->SetStartCount(count);
    _Act->SetOff(IsNothing());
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
    if (IsNothing()) return Refuse("몇 개 넣을지 정해 주세요.");
    // A copy, so that the running function outlives a change of `callback_` from within.
    const ItemOpenCallback callback = callback_;
    callback(itemData_, GetItemCount());
    Close();
}
