#pragma once

struct StaticTables;

// That of the strongest monsters in a stage battle or on a labyrinth floor, by the key of its row.
int HighestLevelOf(const StaticTables& tables, int battle);

// The highest tier of equipment that somebody of this level may wear.
int TierForLevel(const StaticTables& tables, int level);
