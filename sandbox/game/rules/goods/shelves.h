#pragma once

#include "data/tables/find_row.h"
#include "sandbox/game/account.h"

class GameVisit;
namespace JsonData {
struct ShopConfigData;
}

// The settings of a shop; refused when there is none.
RowRef<JsonData::ShopConfigData> ShopRules(const GameVisit& visit, int shop);

// What the shop offers to the player now. When its time has run out, new offers come first and nothing counts
// as bought.
ShopShelf& ShelfOf(GameVisit& visit, int shop);
// New offers before their time.
ShopShelf& RefillShelf(GameVisit& visit, int shop);
// Seconds until the offers change; always above 0.
int TimeLeft(const GameVisit& visit, const ShopShelf& shelf);
// How often the player has bought it. A monthly pass counts as long as it runs, a growth pack for ever.
int BoughtOf(const GameVisit& visit, const ShopShelf& shelf, int offer);
