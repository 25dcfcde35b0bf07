#pragma once

#include <cstdint>
#include <span>

#include "core/kinds.h"
#include "engine/record/enum_names.h"

namespace Data {
class EquipItemData;
class ItemDataBase;
}  // namespace Data

// What items can be sorted by.
enum class ItemSorting { NONE, GRADE, TIER, TYPE, SKILL_BOOK, COOK, BOX, UINDEX, WEAPON, INDEX, MAX };
ENUM_NAMES(ItemSorting, {NONE, "정렬"}, {GRADE, "등급순"}, {TIER, "티어순"}, {TYPE, "종류순"},
           {SKILL_BOOK, "스킬북 먼저"}, {COOK, "요리 먼저"}, {BOX, "상자 먼저"}, {UINDEX, "획득순"},
           {WEAPON, "무기순"}, {INDEX, "번호순"}, MAX)

// All that the order of an item depends on; 0 where there is none.
struct ItemSortKey {
    Data::ITEM_TYPE type{};
    int grade = 0, tier = 0;
    int weapon = 0;  // that a skill book is for
    int sidx = 0;
    int64_t uidx = 0;

    static ItemSortKey Of(const Data::ItemDataBase* item);
};

// Below 0 when a comes first. `direction` is 1 upwards and -1 downwards; books, food and boxes come first
// either way when that is asked for.
int CompareItems(const ItemSortKey& a, const ItemSortKey& b, ItemSorting by, int direction);

// Whether the equipment raises every one of these stats.
bool RaisesAll(const Data::EquipItemData& item, std::span<const Data::Abilitys> abilities);
