/*
 * Fills one row of the feeding list from a dish, whose tableData must be set, as the values for
 * fullness and liking are read from it.
 */
#include "screens/battlescene/capture/battle_food_item.h"

#include "data/tables/rows/shops.h"
#include "engine/toolkit/widget/label.h"
#include "ui/items/item_portrait.h"

COMPONENT(BattleFoodItem)

void BattleFoodItem::Init(const std::shared_ptr<Data::CookItemData>& dish) {
    _Portrait->SetItemInfo(dish);
    _Name->SetText(dish->GetName());
    _HungerLabel->SetText(std::to_string(dish->tableData->m_nfoodfull));
    _SatisLabel->SetText(std::to_string(dish->tableData->m_nlike));
}

void BattleFoodItem::SetSelect(bool isSelected) {
    _Portrait->SetSelectedItem(isSelected);
}
