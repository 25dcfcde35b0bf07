/*
 * Turns an item into the picture, grade, tier and count of a list card; without a look the cell
 * keeps whatever it showed before.
 */
#include "screens/battlescene/cards.h"

#include <algorithm>

#include "data/looks/look.h"
#include "data/model/items/item_data.h"
#include "ui/pieces/list/card_cell.h"

void ShowItem(CardCell& cell, const Data::ItemDataBase& item) {
    const auto look = LookOf(item.GetItemType(), item.sidx);
    if (!look) return;
    cell.SetPicture(look->atlas, look->icon);
    cell.SetGrade(std::max(item.GetGrade(), look->grade));
    cell.SetTier(look->tier);
    // Unstackable items pass 0, whatever their cnt.
    cell.SetCount(item.isStackable() ? item.cnt : 0);
}
