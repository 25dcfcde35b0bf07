#pragma once

#include <cstdint>

#include "core/notices.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class ButtonCounter;
class ButtonFace;
class ItemListView;
class Label;

// The sale panel of a list: what is picked there and what it brings. With a counter it sells some of one
// stack, otherwise several pieces, each of them once.
class ItemSellPopupCount : public Component {
public:
    int64_t Gold = 0;  // what all of it brings

    void Open(ItemListView& list, PopupCallback ok, PopupCallback cancle);
    void Close();

    bool SellsStacks() const { return static_cast<bool>(Counter); }
    // Something in it is of a high grade.
    bool RareWarning() const;

private:
    void ValueChange(int count);
    void BtnSell();
    void BtnCancle();
    void ShowSum();

    Ref<ItemListView> list_;
    Ref<Label> ItemCount, _Money;
    Ref<ButtonCounter> Counter;
    Ref<ButtonFace> _Sell;
    PopupCallback okCallback_, cancelCallback_;

    FIELDS(ItemSellPopupCount, OPTIONAL(ItemCount), _Money, OPTIONAL(Counter), _Sell)
    ACTIONS(ItemSellPopupCount, BtnSell, BtnCancle)
};
