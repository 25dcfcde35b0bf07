#pragma once

#include <memory>
#include <string>

#include "ui/pieces/window/popup.h"

class ButtonCounter;
class ButtonFace;
class ItemPortrait;
class Label;
class UILabelLocalize;
namespace Data {
class ItemDataBase;
}

// Asks how many of a stack to use, give or cook.
class ItemUsePopup : public Popup {
public:
    using ItemRef = std::shared_ptr<Data::ItemDataBase>;
    using ItemOpenCallback = Callback<void(ItemRef item, int count)>;

    // With `conditionCheck` up to what can be used at once, else all of the stack. Stays closed when none can
    // be.
    void Open(ItemRef item, const std::string& title, bool conditionCheck, ItemOpenCallback callback);
    int64_t ItemUID() const;
    int GetItemCount() const;
    void SetStartCount(int count);
    void SetMaxCount(int count);
    void SetMinCount(int count);
    // Below the name, until it opens again.
    void SetHint(const std::string& text);

    void Created() override;
    void Frame() override;

private:
    void ShowCount(int count);
    bool IsNothing() const { return GetItemCount() == 0 && start_ == 0; }
    void BtnOk();
    void BtnCancle() { Close(); }

    std::string act;  // what its button says, where that is not "use"
    Ref<ButtonFace> _Act;
    ItemOpenCallback callback_;
    Ref<UILabelLocalize> _Title;
    Ref<ItemPortrait> _ItemPortrait;
    Ref<Label> _Name, _Hint;
    Ref<ButtonCounter> _ButtonCounter;
    ItemRef itemData_;
    bool isUsed_ = false;  // not given or cooked
    int start_ = 0;        // of it are in there already

    FIELDS_OF(ItemUsePopup, Popup, act, _Act, _Title, _ItemPortrait, _Name, _Hint, _ButtonCounter)
    ACTIONS_OF(ItemUsePopup, Popup, BtnOk, BtnCancle)
};
