#pragma once

#include <memory>

#include "data/model/progress/shop_data.h"
#include "ui/pieces/laid_out.h"
#include "ui/pieces/window/popup.h"
#include "ui/popup/callback_obj.h"

class Edges;
class ItemPortrait;
class Label;
class PriceLabel;
class UILabelLocalize;
namespace Data {
class ItemDataBase;
}

// Asks whether to buy one thing of a shop. Who cannot pay is told so, and the shop hears nothing.
class ItemBuyPopup : public Popup {
public:
    using Bought = PopupCallbackObj<const ShopItemInfo&>;

    // Nothing opens when the tables do not know the thing.
    void Open(const ShopItemInfo& itemInfo, Bought callback);
    // The same for a thing that is only known when it has been bought: its kind is all that is said.
    void OpenHideInfo(const ShopItemInfo& itemInfo, Bought callback);

private:
    void BtnOK();
    void BtnCancle() { Close(); }
    // The goods take the room of what is not said.
    void ShowUnseen(bool isUnseen);

    Ref<Edges> _Counter;
    LaidOut belowCounter_;  // with those words
    Ref<ItemPortrait> _Portrait;
    Ref<UILabelLocalize> _ItemName;
    Ref<UILabelLocalize> _Unseen;  // says that more is known later, and who can wear it
    Ref<PriceLabel> _Price;
    Bought buyCallback_;
    ShopItemInfo shopItemInfo_;

    FIELDS_OF(ItemBuyPopup, Popup, _Counter, _Portrait, _ItemName, _Price, _Unseen)
    ACTIONS_OF(ItemBuyPopup, Popup, BtnOK, BtnCancle)
};

// Shows what has been bought. A long press tells more.
class ItemBuyResultPopup : public Popup {
public:
    void Open(const std::shared_ptr<Data::ItemDataBase>& itemData);

private:
    void BtnClose() { Close(); }
    Cue OpeningCue() const override { return Cue::Reward; }

    Ref<ItemPortrait> _ItemPortrait;
    Ref<Label> _ItemName;

    FIELDS_OF(ItemBuyResultPopup, Popup, _ItemPortrait, _ItemName)
    ACTIONS_OF(ItemBuyResultPopup, Popup, BtnClose)
};
