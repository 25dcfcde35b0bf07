#pragma once

#include <string>
#include <vector>

#include "engine/record/enum_names.h"

struct AssetData;

enum class BattleMode { Chellenge, Capture, CaptureBoss, BossStage, LabyNormal, LabyBoss, DailyStage };
ENUM_NAMES(BattleMode, Chellenge, Capture, CaptureBoss, BossStage, LabyNormal, LabyBoss, DailyStage)

enum class GameState { None, Simulation, Wait, Ing, Win, Lose, Draw, Capture };
ENUM_NAMES(GameState, None, Simulation, Wait, Ing, Win, Lose, Draw, Capture)

// The stage battle that is fought next, or just now. Set before its scene opens; a retry keeps it.
struct ComingBattle {
    int stageIdx = 0;  // stage or labyrinth floor, as the server knows it
    int battleID = 0;  // key of its battle row, or of its labyrinth row
    int labyGroup = 0;
    std::string stageName;
    std::string mapName;
    BattleMode battleMode = BattleMode::Chellenge;
    int battleConfigId = 100001;
    bool isRestartBattle = false;
};
inline ComingBattle comingBattle;

// The kinds of monsters that a stage battle can bring, each once, in order of their first appearance.
std::vector<int> GetEntryMonster(int battleID);
// Every effect template, for those who load a battle, a field or an arena.
std::vector<AssetData> GetLoadEffectList();
