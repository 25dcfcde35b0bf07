#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/singletons.h"
#include "data/tables/rows/arena.h"
#include "net/commands/battle.h"

namespace Colosseum {

// The league that a number of points belongs to.
struct LpData {
    int key = 0;  // 0: below all leagues
    std::string rankName, rankIcon;
    int lp = 0;  // the points within the league as they are shown, 0 to 100
};

// What the client knows of the arena, between screens and scenes.
class ColosseumManager : public TSingleton<ColosseumManager> {
public:
    // Whenever the arena opens or its ranks arrive.
    void Init();

    std::vector<JsonData::ArenaLeagueGrade> grade;  // ascending; nIdx is the key of the row
    LpData GetLpData(int lp) const;

    // The player's standing, as last answered.
    std::optional<ColosseumWinLoseInfo> playerWinLose;
    int playerRank = -1;
    int playerLp = 0, playerEp = 0;
    LpData playerLpData;
};

}  // namespace Colosseum
