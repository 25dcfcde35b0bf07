/*
 * Names the states and kinds of turns, and ties one turn to its unit and time.
 */
#pragma once

#include "data/battle/coming_battle.h"
#include "engine/scene/ref.h"

class TargetBase;

enum class TurnState { None, Wait, Turn, Summoner, YoungMonster };
ENUM_NAMES(TurnState, None, Wait, Turn, Summoner, YoungMonster)
enum class TurnType { None, Normal, Active, Summon, GiveFood, Capture, FirstSummon };
ENUM_NAMES(TurnType, None, Normal, Active, Summon, GiveFood, Capture, FirstSummon)
// The three queues, the most urgent first.
enum class TurnTier { T1, T2, T3 };
enum class CaptureState { None, Fail, Succ };

struct TurnData {
    TurnType turnType{};
    int battleTime = 0;  // whole seconds
    // Reads as null once the unit has been destroyed, so it has to be looked at before use.
    Ref<TargetBase> turnTarget;
};
