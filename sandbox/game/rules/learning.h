#pragma once

#include <cstdint>

class GameVisit;
struct OpenBattle;
struct P_GAME_BATTLE_END;

// Against the boss that the story has come to.
bool IsNewBoss(const GameVisit& visit, const OpenBattle& battle);
// The same at the end of a labyrinth's floor.
bool IsNewKeeper(const GameVisit& visit, const OpenBattle& battle);
// On the path to the boss that the story has come to.
bool IsOnPath(const GameVisit& visit, const OpenBattle& battle);

// What a victory brings: all who fought share the experience, and the summoner takes the gold.
struct Gain {
    int64_t exp = 0, gold = 0;
};
// Of a battle that the account does not yet count as won. `level` is that of the strongest who live there.
Gain GainOf(GameVisit& visit, const OpenBattle& battle, const P_GAME_BATTLE_END& ask, int level);
