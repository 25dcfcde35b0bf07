/*
 * Finds and lists shop offers and recipes by shop group. Two constant arrays tie each group to a
 * table and to one map in it, and templates turn that pair into a function that finds a row and
 * one that lists the keys. An offer is handed out as a base row along with three functions that
 * know its real type, so callers need not know it. A group that is not in the array gives an empty
 * result and no error.
 */
#include "data/tables/shop_row.h"

#include <algorithm>

#include "data/tables/rows/items.h"
#include "data/tables/rows/shops.h"
#include "data/tables/static_tables.h"

namespace {

using namespace JsonData;
using Data::SHOP_GROUP;

// The cast is not checked, so row must really be a Row; FindOffer ensures this by pairing the
// function with the map that the row comes from. The requires test runs at compile time, which
// lets row types without GetName compile and yield an empty name.
template <class Row>
std::string NameOf(const ShopDataBase& row) {
    if constexpr (requires(const Row& own) { own.GetName(); })
        return static_cast<const Row&>(row).GetName();
    else
        return {};
}
template <class Row>
std::string IconOf(const ShopDataBase& row) {
    // The spelling has to match exactly: a row whose column is m_strIcon, such as CookShopData,
    // yields an empty icon.
    if constexpr (requires(const Row& own) { own.m_stricon; })
        return static_cast<const Row&>(row).m_stricon;
    else
        return {};
}
template <class Row>
int CountOf(const ShopDataBase& row) {
    // Takes the column and not GetItemCount, whose answer may differ from what a purchase brings.
    // A type without the column counts as one piece.
    if constexpr (requires(const Row& own) { own.m_nitemcnt; })
        return static_cast<const Row&>(row).m_nitemcnt;
    else
        return 1;
}
// Has no body, as it is used only inside decltype, where it draws the row type out of a member
// pointer: &CookItemTable::cookshop gives CookShopData.
template <class Table, class Row>
Row RowOf(OrderedMap<int, Row> Table::*);

template <auto Table, auto Member>
ShopRow FindOffer(const StaticTables& tables, int index) {
    using Row = decltype(RowOf(Member));
    // The functions are set even if no row is found, which is harmless because ShopRow tests row
    // before it calls them.
    return {FindRow(tables.*Table, Member, index), &NameOf<Row>, &IconOf<Row>, &CountOf<Row>};
}
template <auto Table, auto Member>
std::vector<int> List(const StaticTables& tables) {
    std::vector<int> keys;
    // A table that is not there gives an empty list, the same as a table without rows.
    if (tables.*Table)
        for (const auto& [key, row] : (tables.*Table).get()->*Member) keys.push_back(key);
    return keys;
}

struct GroupTable {
    SHOP_GROUP group;
    ShopRow (*find)(const StaticTables& tables, int index);
    std::vector<int> (*list)(const StaticTables& tables);
};
template <auto Table, auto Member>
constexpr GroupTable Shop(SHOP_GROUP group) {
    return {group, &FindOffer<Table, Member>, &List<Table, Member>};
}
// An entry here serves both FindShopRow and ListShopRows. The search stops at the first match, so
// a group must stand here only once.
constexpr GroupTable SERVER_SHOPS[] = {
    Shop<&StaticTables::_BlackSmithTable, &BlackSmithTable::blacksmithshop>(SHOP_GROUP::SMITH),
    Shop<&StaticTables::_CookItemTable, &CookItemTable::cookmaterialshop>(SHOP_GROUP::MATERIAL),
    Shop<&StaticTables::_CookItemTable, &CookItemTable::cookshop>(SHOP_GROUP::FINISHED),
    Shop<&StaticTables::_GuildShopTable, &GuildShopTable::guildshopfixed>(SHOP_GROUP::CONTRIBUTION),
    Shop<&StaticTables::_GuildShopTable, &GuildShopTable::guildshoprandom>(SHOP_GROUP::RANDOM),
    Shop<&StaticTables::_GuildShopTable, &GuildShopTable::guildshopspecial>(SHOP_GROUP::SPECIAL),
    Shop<&StaticTables::_PremiumShopTable, &PremiumShopTable::moneyshop>(SHOP_GROUP::MONEY_SHOP),
    Shop<&StaticTables::_PremiumShopTable, &PremiumShopTable::materialshop>(SHOP_GROUP::SPECIAL_SHOP),
    Shop<&StaticTables::_PremiumShopTable, &PremiumShopTable::boxshop>(SHOP_GROUP::LIMITED_SHOP),
    Shop<&StaticTables::_PremiumShopTable, &PremiumShopTable::packageshop>(SHOP_GROUP::PACKAGE_SHOP),
    Shop<&StaticTables::_PremiumShopTable, &PremiumShopTable::hatchingstoneshop>(SHOP_GROUP::STONE_SHOP),
    Shop<&StaticTables::_HonorShopTable, &HonorShopTable::NormalHornorShop>(SHOP_GROUP::NORMAL_HONOR_SHOP),
    Shop<&StaticTables::_HonorShopTable, &HonorShopTable::LimitHornorShop>(SHOP_GROUP::LIMITTED_HONOR_SHOP),
};

template <auto Table, auto Member>
RowRef<CookLabData> FindRecipe(const StaticTables& tables, int index) {
    return FindRow(tables.*Table, Member, index);
}
struct RecipeTable {
    SHOP_GROUP group;
    RowRef<CookLabData> (*find)(const StaticTables& tables, int index);
    std::vector<int> (*list)(const StaticTables& tables);
};
template <auto Table, auto Member>
constexpr RecipeTable Counter(SHOP_GROUP group) {
    return {group, &FindRecipe<Table, Member>, &List<Table, Member>};
}
// These maps all hold CookLabData, so their rows can be returned with their real type and need no
// helper functions.
constexpr RecipeTable RECIPES[] = {
    Counter<&StaticTables::_CookItemTable, &CookItemTable::cooklab>(SHOP_GROUP::COOKLAB),
    Counter<&StaticTables::_HonorShopTable, &HonorShopTable::TrophyShop>(SHOP_GROUP::TROPHY_SHOP),
    Counter<&StaticTables::_PremiumShopTable, &PremiumShopTable::blackShop>(SHOP_GROUP::BLACK_SHOP),
};

}  // namespace

ShopRow FindShopRow(const StaticTables& tables, SHOP_GROUP group, int index) {
    const auto shop = std::ranges::find(SERVER_SHOPS, group, &GroupTable::group);
    return shop == std::end(SERVER_SHOPS) ? ShopRow{} : shop->find(tables, index);
}

std::vector<int> ListShopRows(const StaticTables& tables, SHOP_GROUP group) {
    const auto shop = std::ranges::find(SERVER_SHOPS, group, &GroupTable::group);
    return shop == std::end(SERVER_SHOPS) ? std::vector<int>{} : shop->list(tables);
}

int LevelToWear(const StaticTables& tables, int offer) {
    const auto row = FindRow(tables._BlackSmithTable, &BlackSmithTable::blacksmithshop, offer);
    if (!row) return 0;
    // The offer does not say which table its item is in, so both are searched with the same key,
    // and equip_items wins if both have it. An item found in neither gives 0, just like one
    // without a limit.
    const auto gear = FindRow(tables._EquipItems, &EquipItems::equip_items, row->m_nitemidx);
    const auto petGear = FindRow(tables._EquipItems, &EquipItems::equippetitems, row->m_nitemidx);
    return gear ? gear->m_nlimitLV : petGear ? petGear->m_nlimitLV : 0;
}

RowRef<CookLabData> FindRecipeRow(const StaticTables& tables, SHOP_GROUP group, int index) {
    const auto counter = std::ranges::find(RECIPES, group, &RecipeTable::group);
    return counter == std::end(RECIPES) ? nullptr : counter->find(tables, index);
}

std::vector<int> ListRecipeRows(const StaticTables& tables, SHOP_GROUP group) {
    const auto counter = std::ranges::find(RECIPES, group, &RecipeTable::group);
    return counter == std::end(RECIPES) ? std::vector<int>{} : counter->list(tables);
}
