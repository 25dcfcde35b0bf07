#pragma once

#include "battle/flow/stage/battle_modes.h"

// What a won battle changes in the player's progress before the server has answered. Refused, it is taken
// back.
class NotedProgress {
public:
    static NotedProgress Note(const BattleModeRule& mode, int stageIdx, int labyGroup);
    void TakeBack() const;

private:
    int stage_ = 0, labyGroup_ = 0, earlierStage_ = 0;
    bool isStage_ = false, isFloor_ = false, isDaily_ = false;
};
