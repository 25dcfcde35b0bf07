#include "screens/battlescene/capture/battle_food_item.h"

#include "data/tables/rows/shops.h"
#include "engine/toolkit/widget/label.h"
#include "ui/items/item_portrait.h"

COMPONENT(BattleFoodItem)

void BattleFoodItem::Init(const std::shared_ptr<Data::CookItemData>& dish) {
    if (_Portrait) _Portrait->SetItemInfo(dish);
    if (_Name) _Name->SetText(dish->GetName());
    if (_HungerLabel) _HungerLabel->SetText(std::to_string(dish->tableData->m_nfoodfull));
    if (_SatisLabel) _SatisLabel->SetText(std::to_string(dish->tableData->m_nlike));
}

void BattleFoodItem::SetSelect(bool isSelected) {
    if (_Portrait) _Portrait->SetSelectedItem(isSelected);
}
