/*
 * Holds one fixed row of rules per battle mode and finds it by the number of the mode, so the
 * order of the rows has to follow the values of BattleMode.
 */
#include "battle/flow/stage/battle_modes.h"

#include <iterator>

const BattleModeRule* BattleModeRule::Of(BattleMode mode) {
    static constexpr BattleModeRule RULES[] = {
        {.type = BattleType::Chellenge,
         .reportsKills = true,
         .isFromLobby = true,
         .retryAfterWin = true,
         .retryAfterLoss = true,
         .retrySetting = &Data::AppData::challengeBattleRetry},
        {.type = BattleType::Capture, .reportsKills = true, .isOnTheWay = true},
        {.type = BattleType::Gate, .reportsKills = true, .isFieldBoss = true},
        {.type = BattleType::Boss,
         .priced = Priced::BossStage,
         .reportsKills = true,
         .retryAfterWin = true,
         .retryAfterLoss = true,
         .retrySetting = &Data::AppData::bossBattleRetry},
        {.type = BattleType::Labyrinth, .priced = Priced::Labyrinth, .isOnTheWay = true},
        {.type = BattleType::Labyrinth, .priced = Priced::Labyrinth, .isFloorBoss = true},
        {.type = BattleType::DailyStage,
         .priced = Priced::DailyStage,
         .isOnceADay = true,
         .isFromLobby = true,
         .retryAfterLoss = true},
    };
    // The two labyrinth rows send the same type to the server, so a mode cannot be found again
    // from its type. A negative or too large mode fails the range check and gives null.
    const auto place = static_cast<size_t>(mode);
    return place < std::size(RULES) ? &RULES[place] : nullptr;
}
