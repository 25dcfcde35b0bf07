#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "battle/around/defeat.h"
#include "battle/ground/turn.h"

struct P_GAME_BATTLE_END;

// Fights battles without a picture. Unless somebody else brings a player, one is made up: a summoner
// and a deck of the given level, chosen as somebody would who has come that far. The same set-up gives the
// same battle.
struct BattleTrial {
    int battle = 0;  // key of the battle row or of the labyrinth floor
    uint64_t seed = 1;
    int level = 0;         // 0: that of the strongest monsters
    bool isArena = false;  // against the opponent whom ColosseumManager holds, instead of monsters
    bool isByHand = false;
    // Fills the player's model, in place of a made-up one.
    std::function<void()> makePlayer = {};
    // Hears what happens, line by line.
    std::function<void(const std::string& line)> tell = {};

    // How many of a team were called, how many of these have fallen, and what part of their life and the
    // summoner's is left.
    struct Team {
        int called = 0, size = 0, fallen = 0;
        float life = 0;
    };
    struct Outcome {
        GameState state{};  // Win, Lose, Draw, or None: the battle could not be fought
        int turns = 0;
        float seconds = 0;      // of the game's time
        int waves = 0;          // begun
        float firstChoice = 0;  // seconds until the summoner's first active turn; 0: it never came
        // By hand: the summoner's active turns, and those with more to press than to gather mana.
        int ownTurns = 0, choices = 0;
        Team team, rivals;                                // of an arena battle, the latter
        std::shared_ptr<const P_GAME_BATTLE_END> report;  // of a win, as the server would get it
        Defeat defeat;                                    // by monsters, as its window explains it
        Skill::TargetRange felledTogether{};              // the reach of the blow that felled several
    };
    // Stops a battle that does not end by itself within `longest` seconds.
    Outcome Fight(float longest = 1800) const;

    // The same happens by chance from now on, whenever it is called.
    static void SeedChance(uint64_t seed);
    // Everything of the set-up but the scene: seeds, player and coming battle. Nothing is saved and nothing
    // is sent.
    void Prepare() const;
    // Makes up the player.
    static void MakePlayer(int level);
    // Reads tables and models from a folder of bundles, once.
    static void Load(const std::string& bundles);
};
