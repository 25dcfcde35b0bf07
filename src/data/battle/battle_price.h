#pragma once

#include <optional>

#include "net/commands/battle.h"

struct StaticTables;

// What a battle takes from the player: action points, or so many of a ticket. The server takes it when the
// battle starts.
struct EntryPrice {
    int points = 0;
    int ticket = 0, tickets = 0;
};

// None when the stage has no row. A labyrinth is asked by the number of the battle. `energy` is the
// percentage of its action points that events and dishes leave; 0: there are none.
std::optional<EntryPrice> PriceOf(const StaticTables& tables, BattleType type, int stage, int energy);
