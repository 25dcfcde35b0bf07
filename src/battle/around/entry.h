#pragma once

#include <optional>

#include "data/battle/coming_battle.h"
#include "engine/scene/callback.h"

struct BattleModeRule;

// The way into a stage battle and out of it again.

// What a battle takes from the player: action points, or so many of a ticket. The server takes it when the
// battle starts.
struct EntryPrice {
    int points = 0;
    int ticket = 0, tickets = 0;
};
// None when the stage has no row. A labyrinth is asked by the number of the battle.
std::optional<EntryPrice> PriceOf(const BattleModeRule& mode, int stage);

bool Owns(const EntryPrice& price);

// Both say what is missing. First comes the room for what the battle may bring.
bool HasRoomForRewards();
bool CanPay(const EntryPrice& price);

// Asks the server to begin `battle`, which then opens by itself.
void StartStageBattle(ComingBattle battle, Callback<void()> refused = {});
// Back to where the present battle was chosen.
void LeaveStageBattle();
