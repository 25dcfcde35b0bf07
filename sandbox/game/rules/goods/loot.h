#pragma once

#include <vector>

#include "net/packets/items.h"

class GameVisit;
namespace JsonData {
struct LabyStage;
}

// What a floor of a labyrinth names. Its treasure lies only where the keeper does, who is fought in that
// battle.
std::vector<int> GoodsOnFloor(const JsonData::LabyStage& floor, int battle);

// What a won battle leaves: some of the goods that its stage names, and now and then a piece of equipment
// of that tier, which comes by mail when the bag has no room for it. The boss at the end of a path or a floor
// leaves all goods the first time.
void DropLoot(GameVisit& visit, const std::vector<int>& goods, int tier, bool isFirstTime, ItemList& gained);
// What is in one random box; the better the box, the better.
void OpenBox(GameVisit& visit, int grade, ItemList& gained);
