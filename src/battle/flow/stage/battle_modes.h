#pragma once

#include "data/battle/coming_battle.h"
#include "net/commands/battle.h"

// How the kinds of stage battles differ.
struct BattleModeRule {
    BattleType type;            // as the server counts them
    bool isLabyrinth = false;   // its row is a floor, and there is one wave
    bool reportsKills = false;  // to the server; the missions always hear of them
    bool isFieldBoss = false;   // the field marks its stage as cleared
    bool isFloorBoss = false;   // extends the labyrinth
    bool isOnceADay = false;

    // Null for a mode that does not exist.
    static const BattleModeRule* Of(BattleMode mode);
};
