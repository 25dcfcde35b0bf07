#include "screens/battlescene/capture/battle_food_item.h"

#include "data/tables/rows/shops.h"
#include "engine/toolkit/widget/label.h"
#include "screens/battlescene/cards.h"
#include "ui/pieces/list/card_cell.h"

COMPONENT(BattleFoodItem)

void BattleFoodItem::Init(const Data::CookItemData& dish) {
    if (_Portrait) ShowItem(*_Portrait, dish);
    if (_Name) _Name->SetText(dish.GetName());
    if (_HungerLabel) _HungerLabel->SetText(std::to_string(dish.tableData->m_nfoodfull));
    if (_SatisLabel) _SatisLabel->SetText(std::to_string(dish.tableData->m_nlike));
}

void BattleFoodItem::SetSelect(bool isSelected) {
    if (_Portrait) _Portrait->Set(CardCell::Mark::Selected, isSelected);
}

void BattleFoodItem::Empty() {
    if (_Portrait) _Portrait->Empty();
}
