#pragma once

#include <vector>

struct StaticTables;

// What a stage battle or a labyrinth floor can bring at most.
struct Opponents {
    std::vector<int> kinds;   // of monsters, each once, in order of their first appearance
    std::vector<int> levels;  // of each kind the highest
    int count = 0;
    int level = 1;  // of the strongest

    int LevelOf(int kind) const;  // 0: nobody meets it there
};
// By the key of its row; a stage battle comes before a floor with the same key.
Opponents OpponentsOf(const StaticTables& tables, int battle);
int HighestLevelOf(const StaticTables& tables, int battle);

// The highest tier of equipment that somebody of this level may wear.
int TierForLevel(const StaticTables& tables, int level);
