#pragma once

#include "core/global/app_data.h"
#include "data/battle/coming_battle.h"
#include "net/commands/battle.h"

// How the kinds of stage battles differ.
struct BattleModeRule {
    enum class Priced { Stage, BossStage, DailyStage, Labyrinth };

    BattleType type;  // as the server counts them, at the start and at the end
    Priced priced = Priced::Stage;
    bool reportsKills = false;  // to the server; the missions always hear of them
    bool isFieldBoss = false;   // the field marks its stage as cleared
    bool isFloorBoss = false;   // extends the labyrinth
    bool isOnceADay = false;

    bool isFromLobby = false;  // and leads back there; others come from the field
    bool retryAfterWin = false, retryAfterLoss = false;
    // Allows a lost battle to be retried without a touch.
    bool Data::AppData::* retrySetting = nullptr;
    // One of many on the way through a field: automatic play walks on by itself.
    bool isOnTheWay = false;

    // Its row is a floor, and there is one wave.
    bool IsLabyrinth() const { return priced == Priced::Labyrinth; }

    // Null for a mode that does not exist.
    static const BattleModeRule* Of(BattleMode mode);
};
