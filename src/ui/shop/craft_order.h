#pragma once

#include <string_view>

#include "data/model/progress/material_choice.h"
#include "net/commands/craft.h"

// One way for all counters where things are made out of others: the cook lab, the black market and the
// arena's trophy shop.
namespace CraftOrder {

ItemCombineLab Make(const CookLabData& recipe, int makeCount, const MaterialInfoList& materials);
// Asks the counter to make it. The answer raises RecvCraftResult of the counter's screen.
void Send(const CookLabData& recipe, int makeCount, const MaterialInfoList& materials);

// Tells what was made; source texts, the second one follows the product's name. Nothing is shown of what the
// player does not own.
void ShowResult(const CookLabData& recipe, int makeCount, std::string_view title, std::string_view done);

}  // namespace CraftOrder
