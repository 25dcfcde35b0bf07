#pragma once

#include <array>

#include "ui/items/details/stat_lines.h"
#include "ui/items/equip/exchange_compare.h"
#include "ui/pieces/window/popup.h"
#include "ui/popup/callback_obj.h"

class ItemDetailInfo;
class Label;
namespace Data {
class EquipItemData;
class ItemDataBase;
}  // namespace Data

// Answers with the piece of equipment that was chosen.
using ExchangeCallback = PopupCallbackObj<std::shared_ptr<Data::ItemDataBase>>;

// How much better or worse the new piece is in one stat; stands beside the stat's line.
class CompareItem : public Component {
public:
    void Show(const ExchangeCompare::Ability& difference);

private:
    Ref<Object> upArrow, downArrow, same;
    Ref<Label> value;

    FIELDS(CompareItem, upArrow, downArrow, same, value)
};

// Two pieces for the same place, side by side: wear the new one, keep the old one, or, for a pet, destroy the
// old one.
class EquipExchangePopup : public Popup {
public:
    using EquipRef = std::shared_ptr<Data::EquipItemData>;
    static constexpr size_t COMPARE_MAX = ITEM_OPTION_COUNT_MAX;

    // Without a way to destroy the worn one there is no button for it.
    void Open(EquipRef worn, EquipRef chosen, ExchangeCallback change, ExchangeCallback destroy);

private:
    void Compare();
    void BtnChange() { Answer(_ChangeCallback); }
    void BtnDestroy() { Answer(_DestroyCallback); }
    void BtnCancle() { Close(); }
    void Answer(ExchangeCallback callback);

    Ref<ItemDetailInfo> equipedItemInfo, newItemInfo;
    std::array<Ref<CompareItem>, COMPARE_MAX> compareValue;
    Ref<Object> _BtnDestroy;
    EquipRef EquipItem, NewItem;
    ExchangeCallback _ChangeCallback, _DestroyCallback;

    FIELDS_OF(EquipExchangePopup, Popup, equipedItemInfo, newItemInfo, compareValue, OPTIONAL(_BtnDestroy))
    ACTIONS_OF(EquipExchangePopup, Popup, BtnChange, BtnDestroy, BtnCancle)
};
