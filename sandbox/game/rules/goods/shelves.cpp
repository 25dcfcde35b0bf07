#include "sandbox/game/rules/goods/shelves.h"

#include <algorithm>
#include <ranges>

#include "data/tables/rows/config.h"
#include "data/tables/shop_row.h"
#include "data/tables/static_tables.h"
#include "sandbox/game/rules/days.h"
#include "sandbox/game/rules/goods/passes.h"
#include "sandbox/game/visit.h"

RowRef<JsonData::ShopConfigData> ShopRules(const GameVisit& visit, int shop) {
    return Need(
        FindRow(visit.tables._GlobalConfigureTable, &JsonData::GlobalConfigureTable::shopconfig, shop),
        "shop");
}

namespace {

// Equipment that this player cannot wear yet.
bool IsTooHigh(const GameVisit& visit, int offer) {
    return LevelToWear(visit.tables, offer) > visit.me.user.lv;
}

// What the player sees on the shelf: the smithy has places that are still to be paid for.
std::vector<int> InOpenPlaces(const GameVisit& visit, int shop, const ShopShelf& shelf) {
    if (shop != static_cast<int>(Data::SHOP_GROUP::SMITH)) return shelf.rows;
    const auto open = shelf.rows | std::views::take(visit.me.user.blacksmith_shop_slot);
    return {open.begin(), open.end()};
}

}  // namespace

// Shops whose offers change mix them, since some show only the first few: what the player can wear is among
// these, first what was not there until now, and each further place that is paid for still holds something.
ShopShelf& RefillShelf(GameVisit& visit, int shop) {
    const auto rules = ShopRules(visit, shop);
    std::vector<int> rows = ListShopRows(visit.tables, static_cast<Data::SHOP_GROUP>(shop));
    ShopShelf& shelf = visit.me.shops[shop];
    const std::vector<int> seen = InOpenPlaces(visit, shop, shelf);
    shelf = {};
    if (rules->m_nrefreshtime == 0) {
        shelf.rows = std::move(rows);
    } else {
        shelf.changes = visit.now + rules->m_nrefreshtime;
        while (!rows.empty()) shelf.rows.push_back(visit.TakeOne(rows));
        std::ranges::stable_partition(shelf.rows,
                                      [&](int offer) { return std::ranges::count(seen, offer) == 0; });
        shelf.rows.resize(std::min(shelf.rows.size(), static_cast<size_t>(rules->m_bmaxslot)));
        std::ranges::stable_partition(shelf.rows, [&](int offer) { return !IsTooHigh(visit, offer); });
    }
    if (shelf.rows.empty()) Refuse("this shop offers nothing");
    return shelf;
}

ShopShelf& ShelfOf(GameVisit& visit, int shop) {
    ShopShelf& shelf = visit.me.shops[shop];
    // Filled while its shop had no time, it is over as soon as there is one.
    const bool isOver = shelf.changes <= visit.now && ShopRules(visit, shop)->m_nrefreshtime > 0;
    return shelf.rows.empty() || isOver ? RefillShelf(visit, shop) : shelf;
}

int TimeLeft(const GameVisit& visit, const ShopShelf& shelf) {
    return static_cast<int>(shelf.changes > 0 ? shelf.changes - visit.now : DAY);
}

int BoughtOf(const GameVisit& visit, const ShopShelf& shelf, int offer) {
    if (const MonthlyPass* pass = PassOf(offer)) return visit.Count(pass->row) > 0;
    if (IsGrowthPackPaid(visit, offer)) return 1;
    const int* bought = shelf.bought.Get(offer);
    return bought ? *bought : 0;
}
