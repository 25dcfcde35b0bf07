#pragma once

#include <vector>

#include "net/packets/items.h"

class GameVisit;

// How many of the goods that its stage names a won battle leaves: as the dice say, one at least, or all.
enum class Luck { Usual, OneAtLeast, All };

// Those goods, and now and then a piece of equipment of that tier, which comes by mail when the bag has no
// room for it.
void DropLoot(GameVisit& visit, const std::vector<int>& goods, int tier, Luck luck, ItemList& gained);
// What is in one random box; the better the box, the better.
void OpenBox(GameVisit& visit, int grade, ItemList& gained);
