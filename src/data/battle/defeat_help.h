#pragma once

#include <cstdint>

struct StaticTables;

// A team before the boss at the end of a stage.
struct BeatenTeam {
    int defeats = 0;    // by this boss, in a row
    int64_t power = 0;  // of the best that the player could field
    int level = 0;      // of the strongest who fights
};

// How often what a fight on the boss's path teaches is doubled after a defeat. The more power the team lacks
// of what the boss asks for, the oftener; each further defeat asks for a little more. It ends some levels
// above the boss, whatever the team lacks. 0: it learns no more than others.
double HelpAfterDefeat(const StaticTables& tables, int stage, const BeatenTeam& team);
// At which it ends.
int LastHelpedLevel(const StaticTables& tables, int stage);
