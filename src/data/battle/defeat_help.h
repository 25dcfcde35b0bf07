#pragma once

#include <cstdint>

struct StaticTables;

// A team before the boss at the end of a stage.
struct BeatenTeam {
    int defeats = 0;    // by this boss, in a row
    int64_t power = 0;  // of the best that the player could field
    int level = 0;      // of the strongest who fights
};

// How often what a fight on the boss's path teaches is doubled after a defeat. After the first one that is
// once at most, and only for a team that lacks some of the power that the boss asks for. Further ones help
// more, whatever the team's power. It ends some levels above the boss. 0: it learns no more than others.
double HelpAfterDefeat(const StaticTables& tables, int stage, const BeatenTeam& team);
// At which it ends.
int LastHelpedLevel(const StaticTables& tables, int stage);
