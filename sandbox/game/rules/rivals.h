#pragma once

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

// The key of the league's grade for that many points.
int LeagueGrade(const GameVisit& visit, int points);
