/*
 * Puts items in order by one chosen way of sorting and checks equipment against a set of stats. An
 * item is first reduced to a plain key record, and two such records are then compared without
 * touching the items again. A table gives each way of sorting either one column to compare or a
 * test for the kinds that lead the list, and ties fall through to sidx and then uidx.
 */
#include "ui/items/list/item_order.h"

#include <algorithm>

#include "data/model/items/equip_item_data.h"
#include "data/model/items/skill_item_data.h"
#include "data/tables/rows/items.h"
#include "ui/sorting/compare.h"

namespace {

using enum Data::ITEM_TYPE;

bool IsBook(Data::ITEM_TYPE type) {
    return type == UNDEFINED_SKILL_BOOK || type == SKILL_BOOK;
}
bool IsBox(Data::ITEM_TYPE type) {
    return type == GACHA_BOX;
}

struct Sorting {
    ItemSorting by;
    int (*compare)(const ItemSortKey& a, const ItemSortKey& b) = nullptr;
    bool (*first)(Data::ITEM_TYPE type) = nullptr;  // of the kinds that come first in both directions
};
template <auto Column>
int By(const ItemSortKey& a, const ItemSortKey& b) {
    return Compare(a.*Column, b.*Column);
}
constexpr Sorting SORTINGS[] = {
    {ItemSorting::GRADE, &By<&ItemSortKey::grade>}, {ItemSorting::TIER, &By<&ItemSortKey::tier>},
    {ItemSorting::TYPE, &By<&ItemSortKey::type>},   {ItemSorting::SKILL_BOOK, nullptr, &IsBook},
    {ItemSorting::COOK, nullptr, &Data::IsFood},    {ItemSorting::BOX, nullptr, &IsBox},
    {ItemSorting::UINDEX, &By<&ItemSortKey::uidx>}, {ItemSorting::WEAPON, &By<&ItemSortKey::weapon>},
    {ItemSorting::INDEX, &By<&ItemSortKey::sidx>},
};

}  // namespace

ItemSortKey ItemSortKey::Of(const Data::ItemDataBase* item) {
    if (!item) return {};
    const auto* book = dynamic_cast<const Data::SkillBookItemData*>(item);
    return {.type = item->GetItemType(),
            .grade = item->GetGrade(),
            .tier = item->GetTier(),
            .weapon = book ? book->tableData->m_nuseweapone : 0,
            .sidx = item->sidx,
            .uidx = item->UIdx()};
}

int CompareItems(const ItemSortKey& a, const ItemSortKey& b, ItemSorting by, int direction) {
    const auto sorting = std::ranges::find(SORTINGS, by, &Sorting::by);
    if (sorting != std::end(SORTINGS)) {
        // The result is not multiplied by the direction, so with SKILL_BOOK a book beats a box
        // both upwards and downwards.
        if (sorting->first && sorting->first(a.type) != sorting->first(b.type))
            return sorting->first(a.type) ? -1 : 1;
        if (const int order = sorting->compare ? sorting->compare(a, b) : 0) return order * direction;
    }
    // NONE and MAX have no row and come straight here. Downwards, sidx 5 against 7 turns from
    // below 0 to above 0, so 7 comes first.
    const int order = Compare(a.sidx, b.sidx);
    return (order ? order : Compare(a.uidx, b.uidx)) * direction;
}

// True when no stats are asked for. A stat's values are summed over all states first, so +5 and -5
// cancel out and fail.
bool RaisesAll(const Data::EquipItemData& item, std::span<const Data::Abilitys> abilities) {
    return std::ranges::all_of(abilities, [&](Data::Abilitys ability) {
        float sum = 0;
        for (const common_states* states : item.RealStates())
            if (states->Has(ability)) sum += states->GetData(ability);
        return sum > 0;
    });
}
