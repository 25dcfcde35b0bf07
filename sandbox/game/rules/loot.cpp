#include "sandbox/game/rules/loot.h"

#include "data/tables/rows/items.h"
#include "data/tables/static_tables.h"
#include "sandbox/game/rules/equipment.h"
#include "sandbox/game/rules/gifts.h"
#include "sandbox/game/visit.h"

namespace {

constexpr int GOODS_CHANCE = 40000, EQUIPMENT_CHANCE = 15000;

template <class Rows>
void Collect(const Rows& rows, int tier, std::vector<int>& pieces) {
    for (const auto& [index, row] : rows)
        if (row.m_bttier == tier) pieces.push_back(index);
}

// A piece for the summoner or for a pet.
void GivePiece(GameVisit& visit, int tier, ItemList& gained) {
    std::vector<int> pieces;
    Collect(visit.tables._EquipItems->equip_items, tier, pieces);
    Collect(visit.tables._EquipItems->equippetitems, tier, pieces);
    if (!pieces.empty()) visit.Give(visit.PickOne(pieces), 1, gained);
}

}  // namespace

void DropLoot(GameVisit& visit, const std::vector<int>& goods, int tier, ItemList& gained) {
    for (int row : goods)
        if (visit.Happens(GOODS_CHANCE)) visit.Give(row, visit.Roll(1, 2), gained);
    if (HasRoomForEquipment(visit) && visit.Happens(EQUIPMENT_CHANCE)) GivePiece(visit, tier, gained);
}

void OpenBox(GameVisit& visit, int grade, ItemList& gained) {
    switch (visit.Roll(1, 3)) {
        case 1:
            return visit.Give(BOX_STONES + grade, 1, gained);
        case 2:
            return visit.Give(REINFORCE_STONE, 2 * grade, gained);
        default:
            return GivePiece(visit, grade, gained);
    }
}
