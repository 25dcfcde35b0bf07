#pragma once

#include <cstdint>

#include "sandbox/game/rules/gifts.h"

class GameVisit;

// Goods that were paid once and come by and by: 28 days of a monthly pass, and the levels of a growth pack.

// The pass that an offer of the package shop brings; null for all others.
const MonthlyPass* PassOf(int offer);
constexpr int PASS_DAYS = 28;

// Takes the days off each pass that runs, and mails their goods: of each day once, whichever way the clock
// goes. The player was here `before`.
void PayPasses(GameVisit& visit, int64_t before);
// The offer is a growth pack that the player has: its levels are paid once in a life.
bool IsGrowthPackPaid(const GameVisit& visit, int offer);
// Mails what the player's growth packs hold for levels reached since.
void PayGrowthPacks(GameVisit& visit);
