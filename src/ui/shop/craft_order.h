#pragma once

#include <string_view>
#include <vector>

#include "core/kinds.h"
#include "engine/record/ordered_map.h"
#include "net/commands/craft.h"

// One way for all counters where things are made out of others: the cook lab, the black market and the
// arena's trophy shop.
namespace CraftOrder {

// So many pieces of an item, by its table row.
struct MaterialInfo {
    int materialIdx = 0;
    int count = 0;
};
// What the player puts into each place of a recipe.
using MaterialInfoList = OrderedMap<int, std::vector<MaterialInfo>>;

ItemCombineLab Make(Data::SHOP_GROUP counter, int recipe, int makeCount, const MaterialInfoList& materials);
// Asks the counter to make it. The answer raises RecvCraftResult of the counter's screen.
void Send(Data::SHOP_GROUP counter, int recipe, int makeCount, const MaterialInfoList& materials);

// Tells what was made; source texts, the second one follows the product's name. Nothing is shown of what the
// player does not own.
void ShowResult(Data::SHOP_GROUP counter, int recipe, int makeCount, std::string_view title,
                std::string_view done);

}  // namespace CraftOrder
