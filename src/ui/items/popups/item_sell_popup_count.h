#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "core/notices.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class ButtonCounter;
class Label;
namespace Data {
class ItemDataBase;
}

// The sale panel of a list: either some of one stack, or several pieces, each of them once.
class ItemSellPopupCount : public Component {
public:
    using ItemRef = std::shared_ptr<Data::ItemDataBase>;

    int64_t Gold = 0;  // what all of it brings

    // Begins with nothing to sell.
    void Open(PopupCallback ok, PopupCallback cancle);
    void Close();

    void SetSellItem(const ItemRef& item);
    void AddSellItemList(const ItemRef& item);
    void RemoveSellItemList(const ItemRef& item);
    const std::vector<ItemRef>& GetSellItemList() const { return _SellItemList; }
    // How many of each item are sold.
    int GetItemCount() const;
    // Something in it is of a high grade.
    bool RareWarning() const;
    void ValueChange(int count);

private:
    void BtnSell();
    void BtnCancle();
    void ShowSum();

    std::vector<ItemRef> _SellItemList;
    bool isStack_ = false;  // one item, as many as the counter says
    Ref<Label> ItemCount, _Money;
    Ref<ButtonCounter> Counter;
    PopupCallback _OKCallback, _CancleCallback;

    FIELDS(ItemSellPopupCount, ItemCount, _Money, Counter)
    ACTIONS(ItemSellPopupCount, BtnSell, BtnCancle)
};
