#pragma once

#include <memory>
#include <string>

#include "engine/record/fields.h"
#include "ui/pieces/window/popup.h"
#include "ui/popup/callback_obj.h"

class ItemPortrait;
class UILabelLocalize;
namespace Data {
class ItemDataBase;
}

// Asks whether to use one of an item.
class ItemOneUsePopup : public Popup {
public:
    using ItemRef = std::shared_ptr<Data::ItemDataBase>;

    // The callback gets the player's own item of that table number, or null.
    void Show(const std::string& title, const std::string& content, int itemIdx,
              PopupCallbackObj<ItemRef> callback);

private:
    void BtnOk();
    void BtnCancle() { Close(); }

    PopupCallbackObj<ItemRef> callback_;
    ItemRef itemData_;
    Ref<UILabelLocalize> _Title, _Content;
    Ref<ItemPortrait> _ItemPortrait;

    FIELDS_OF(ItemOneUsePopup, Popup, _Title, _Content, _ItemPortrait)
    ACTIONS_OF(ItemOneUsePopup, Popup, BtnOk, BtnCancle)
};
