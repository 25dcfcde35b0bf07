#pragma once

#include <cstddef>
#include <vector>

#include "net/commands/battle.h"

class GameVisit;

struct GameAccount;

// The arena's opponents: those that the client plays from its tables, a few that look like players, and all
// other players.
std::vector<ColosseumRankList> Rivals(const GameVisit& visit);
// A player as the ranking shows one.
ColosseumRankList DescribePlayer(const GameAccount& player);
// All that a fight needs to know of a player; refused for others.
P_PVP_INFO_RESULT RivalOf(const GameVisit& visit, int64_t cidx);

constexpr size_t MOST_HISTORY = 20;  // fights that a record holds

// The fight that runs is over: points and both records tell how it ended.
void EndOpenFight(GameVisit& visit, int winLose);
// Whoever closes the game during a fight has lost it, which shows when they come back.
void LoseOpenFight(GameVisit& visit);

// The key of the league's grade for that many points.
int LeagueGrade(const GameVisit& visit, int points);
