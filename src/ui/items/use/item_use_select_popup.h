#pragma once

#include <memory>
#include <string>

#include "core/kinds.h"
#include "ui/pieces/window/popup.h"

class ButtonCounter;
class ItemPortrait;
class UILabelLocalize;
class Label;
namespace Data {
class ItemDataBase;
}

// Asks how many boxes to open for the thing that was chosen from one.
class ItemUseSelectPopup : public Popup {
public:
    using ItemRef = std::shared_ptr<Data::ItemDataBase>;
    using ItemUseOpenCallback = Callback<void(ItemRef box, int chosen, int count)>;

    // `count` of the thing are in each box.
    void Open(ItemRef box, Data::ITEM_TYPE type, int idx, int count, const std::string& title,
              ItemUseOpenCallback callback);

private:
    void ValueChange(int boxes);
    void BtnOk();
    void BtnCancle() { Close(); }

    ItemUseOpenCallback callback_;
    Ref<UILabelLocalize> _Title;
    Ref<Label> _Content;
    Ref<ItemPortrait> _ItemPortrait;
    Ref<ButtonCounter> _ButtonCounter;
    ItemRef itemData_;
    int itemCount_ = 0;

    FIELDS_OF(ItemUseSelectPopup, Popup, _Title, _Content, _ItemPortrait, _ButtonCounter)
    ACTIONS_OF(ItemUseSelectPopup, Popup, BtnOk, BtnCancle)
};
