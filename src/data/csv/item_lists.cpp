/*
 * Turns rows of text into item records and files them by idx in _Dic. The constructors call Read
 * in their bodies, when _Dic already exists and the virtual call reaches the class's own SetData.
 */
#include "data/csv/item_lists.h"

namespace CSV {

namespace {

// Pops one number for each member listed, in that order. The list therefore is the column order:
// swapping two entries swaps their values.
template <class Item>
void PopNumbers(CSVData& row, Item& item, std::initializer_list<int Item::*> columns) {
    for (int Item::* column : columns) item.*column = row.PopInt();
}

}  // namespace

void ConsumableItemCSV::SetData(CSVData& row) {
    using Item = C_ConsumableItem;
    Item item;
    item.idx = row.PopInt();
    item.name = row.PopString();
    PopNumbers(row, item,
               {&Item::tier, &Item::classify, &Item::properties, &Item::type, &Item::buyType, &Item::sellType,
                &Item::price, &Item::point, &Item::satiety, &Item::satisfaction, &Item::actingPowerUp});
    _Dic.insert_or_assign(item.idx, std::move(item));
}

void EquipItemCSV::SetData(CSVData& row) {
    using Item = C_EquipItem;
    Item item;
    item.idx = row.PopInt();
    item.name = row.PopString();
    PopNumbers(row, item,
               {&Item::tier, &Item::classify, &Item::limitLevel, &Item::lowRarity, &Item::highRarity,
                &Item::uniqueItemNo});
    _Dic.insert_or_assign(item.idx, std::move(item));
}

}  // namespace CSV
