#pragma once

#include <vector>

#include "data/model/progress/shop_data.h"
#include "ui/pieces/window/popup.h"

class CellGrid;
class Label;
class PriceLabel;
class Sprite;
class UILabelLocalize;
namespace JsonData {
struct LvUPBonusData;
}

namespace CashShopUI {

// A monthly pass that runs: how often it will still bring something.
class MonthlyItemPopup : public Popup {
public:
    void Open(const ShopItemInfo& itemInfo);

private:
    void BtnClose() { Close(); }

    Ref<UILabelLocalize> _Name;
    Ref<Label> _RemainCount, _Description;
    Ref<Sprite> _Picture, _Stones;

    FIELDS_OF(MonthlyItemPopup, Popup, _Name, _RemainCount, _Description, _Picture, _Stones)
    ACTIONS_OF(MonthlyItemPopup, Popup, BtnClose)
};

// What a pack brings at one level.
class LevelUpPackListItem : public Component {
public:
    // Only a bought pack has paid for the levels behind the player.
    void SetItem(const JsonData::LvUPBonusData& row, bool isBought);

private:
    Ref<PriceLabel> _Money;
    Ref<Label> _GetText;

    FIELDS(LevelUpPackListItem, _Money, _GetText)
};

// All that a pack brings while its owner grows, and what of it has come already.
class LavelUpPackPopup : public Popup {
public:
    void Open(const ShopItemInfo& itemInfo);

private:
    void ShowRow(LevelUpPackListItem& cell, int index);
    void BtnClose() { Close(); }

    Ref<UILabelLocalize> _Name;
    Ref<Label> _ItemGetText;
    Ref<CellGrid> _Cells;
    std::vector<const JsonData::LvUPBonusData*> bonusItemList_;
    bool isBought_ = false;

    FIELDS_OF(LavelUpPackPopup, Popup, _Name, _ItemGetText, _Cells)
    ACTIONS_OF(LavelUpPackPopup, Popup, BtnClose)
};

}  // namespace CashShopUI
