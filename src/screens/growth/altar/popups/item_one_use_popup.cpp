/*
 * Looks up the player's item when it opens, shows it with the caller's texts, and on OK hands that
 * same item, which may be null, to the callback before it closes; cancelling calls nothing.
 */
#include "screens/growth/altar/popups/item_one_use_popup.h"

#include "data/model/user_data.h"
#include "ui/items/item_portrait.h"
#include "ui/pieces/label_localize.h"

COMPONENT(ItemOneUsePopup)

void ItemOneUsePopup::Show(const std::string& title, const std::string& content, int itemIdx,
                           PopupCallbackObj<ItemRef> callback) {
    Open();
    callback_ = std::move(callback);
    itemData_ = Data::UserData::Instance().GetItemUsingIdx(itemIdx);
    _Title->SetText(title);
    _Content->SetText(content);
    _ItemPortrait->SetItemInfo(itemData_);
}

void ItemOneUsePopup::BtnOk() {
    if (!IsOpen()) return;
    callback_(itemData_);
    Close();
}
