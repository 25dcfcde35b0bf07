#include "sandbox/game/rules/goods/loot.h"

#include "data/tables/rows/items.h"
#include "data/tables/static_tables.h"
#include "sandbox/game/rules/gifts.h"
#include "sandbox/game/rules/goods/equipment.h"
#include "sandbox/game/visit.h"

namespace {

constexpr int GOODS_CHANCE = 40000, EQUIPMENT_CHANCE = 7500;

template <class Rows>
void GivePiece(GameVisit& visit, const Rows& rows, int tier, ItemList& gained) {
    std::vector<int> pieces;
    for (const auto& [index, row] : rows)
        if (row.m_bttier == tier) pieces.push_back(index);
    if (!pieces.empty()) visit.Give(visit.PickOne(pieces), 1, gained);
}

}  // namespace

void DropLoot(GameVisit& visit, const std::vector<int>& goods, int tier, bool isFirstTime, ItemList& gained) {
    for (int row : goods)
        if (isFirstTime || visit.Happens(GOODS_CHANCE)) visit.Give(row, visit.Roll(1, 2), gained);
    if (!HasRoomForEquipment(visit)) return;
    if (visit.Happens(EQUIPMENT_CHANCE))
        GivePiece(visit, visit.tables._EquipItems->equip_items, tier, gained);
    if (visit.Happens(EQUIPMENT_CHANCE))
        GivePiece(visit, visit.tables._EquipItems->equippetitems, tier, gained);
}

void OpenBox(GameVisit& visit, int grade, ItemList& gained) {
    switch (visit.Roll(1, 4)) {
        case 1:
            return visit.Give(BOX_STONES + grade, 1, gained);
        case 2:
            return visit.Give(REINFORCE_STONE, 2 * grade, gained);
        case 3:
            return GivePiece(visit, visit.tables._EquipItems->equip_items, grade, gained);
        default:
            return GivePiece(visit, visit.tables._EquipItems->equippetitems, grade, gained);
    }
}
