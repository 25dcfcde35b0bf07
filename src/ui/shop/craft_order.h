#pragma once

#include "data/model/progress/material_choice.h"
#include "net/commands/craft.h"

// One way for all counters where things are made out of others: the cook lab, the black market and the
// arena's trophy shop.
namespace CraftOrder {

ItemCombineLab Make(const CookLabData& recipe, int makeCount, const MaterialInfoList& materials);
// Asks the counter to make it. The answer raises RecvCraftResult of the counter's screen.
void Send(const CookLabData& recipe, int makeCount, const MaterialInfoList& materials);

}  // namespace CraftOrder
