#pragma once

#include <vector>

#include "net/commands/battle.h"

class GameVisit;

// The arena's opponents: those that the client plays from its tables, and a few that look like players.
std::vector<ColosseumRankList> Rivals(const GameVisit& visit);
// All that a fight needs to know of one that looks like a player; refused for others.
P_PVP_INFO_RESULT RivalOf(const GameVisit& visit, int64_t cidx);

// The key of the league's grade for that many points.
int LeagueGrade(const GameVisit& visit, int points);
