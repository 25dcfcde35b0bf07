#pragma once

#include <string>
#include <vector>

#include "core/kinds.h"
#include "data/tables/find_row.h"

struct StaticTables;
class ShopDataBase;
namespace JsonData {
struct CookLabData;
}

// An offer of a shop whose entries the server lists; no row when there is none.
struct ShopRow {
    RowRef<ShopDataBase> row;
    std::string (*name)(const ShopDataBase& row) = nullptr;
    std::string (*icon)(const ShopDataBase& row) = nullptr;
    int (*count)(const ShopDataBase& row) = nullptr;

    // Its own; empty for most.
    std::string Name() const { return row ? name(*row) : std::string(); }
    std::string Icon() const { return row ? icon(*row) : std::string(); }
    // How many pieces a purchase brings, whatever the shop shows.
    int Count() const { return row ? count(*row) : 0; }
};
ShopRow FindShopRow(const StaticTables& tables, Data::SHOP_GROUP group, int index);
// The keys of all offers that a shop can have, in the order of its table.
std::vector<int> ListShopRows(const StaticTables& tables, Data::SHOP_GROUP group);
// The level that the smith's equipment asks for; 0 for all other offers.
int LevelToWear(const StaticTables& tables, int offer);

// A recipe of one of the counters where things are made.
RowRef<JsonData::CookLabData> FindRecipeRow(const StaticTables& tables, Data::SHOP_GROUP group, int index);
std::vector<int> ListRecipeRows(const StaticTables& tables, Data::SHOP_GROUP group);
