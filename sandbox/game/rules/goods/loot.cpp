#include "sandbox/game/rules/goods/loot.h"

#include "data/tables/rows/items.h"
#include "data/tables/static_tables.h"
#include "sandbox/game/rules/gifts.h"
#include "sandbox/game/rules/goods/equipment.h"
#include "sandbox/game/visit.h"

namespace {

constexpr int GOODS_CHANCE = 40000, EQUIPMENT_CHANCE = 7500;

template <class Rows>
std::vector<int> PiecesOf(const Rows& rows, int tier) {
    std::vector<int> pieces;
    for (const auto& [index, row] : rows)
        if (row.m_bttier == tier) pieces.push_back(index);
    return pieces;
}

}  // namespace

void DropLoot(GameVisit& visit, const std::vector<int>& goods, int tier, Luck luck, ItemList& gained) {
    bool isFound = goods.empty() || luck != Luck::OneAtLeast;
    auto give = [&](int row) {
        visit.Give(row, visit.Roll(1, 2), gained);
        isFound = true;
    };
    for (int row : goods)
        if (luck == Luck::All || visit.Happens(GOODS_CHANCE)) give(row);
    if (!isFound) give(visit.PickOne(goods));
    auto drop = [&](const auto& rows, bool hasRoom) {
        if (!visit.Happens(EQUIPMENT_CHANCE)) return;
        const std::vector<int> pieces = PiecesOf(rows, tier);
        if (pieces.empty()) return;
        const int piece = visit.PickOne(pieces);
        if (hasRoom) return visit.Give(piece, 1, gained);
        visit.Mail(MailKind::Found, {{.sidx = piece, .cnt = 1}});
    };
    drop(visit.tables._EquipItems->equip_items, HasRoomForEquipment(visit, 1, 0));
    drop(visit.tables._EquipItems->equippetitems, HasRoomForEquipment(visit, 0, 1));
}

void OpenBox(GameVisit& visit, int grade, ItemList& gained) {
    auto give = [&](const std::vector<int>& pieces) { visit.Give(visit.PickOne(pieces), 1, gained); };
    switch (visit.Roll(1, 4)) {
        case 1:
            return visit.Give(BOX_STONES + grade, 1, gained);
        case 2:
            return visit.Give(REINFORCE_STONE, 2 * grade, gained);
        case 3:
            return give(PiecesOf(visit.tables._EquipItems->equip_items, grade));
        default:
            return give(PiecesOf(visit.tables._EquipItems->equippetitems, grade));
    }
}
