#pragma once

#include <optional>

#include "data/battle/battle_price.h"
#include "data/battle/coming_battle.h"
#include "engine/scene/callback.h"

struct BattleModeRule;

// The way into a stage battle and out of it again.

// What the player pays for a battle now; see the one that it asks.
std::optional<EntryPrice> PriceOf(const BattleModeRule& mode, int stage);

bool Owns(const EntryPrice& price);

// Both say what is missing. First comes the room for what the battle may bring.
bool HasRoomForRewards();
bool CanPay(const EntryPrice& price);

// Asks the server to begin `battle`, which then opens by itself.
void StartStageBattle(ComingBattle battle, Callback<void()> refused = {});
// Back to where the present battle was chosen.
void LeaveStageBattle();
