#include "battle/flow/stage/battle_modes.h"

#include <iterator>

const BattleModeRule* BattleModeRule::Of(BattleMode mode) {
    static constexpr BattleModeRule RULES[] = {
        {.type = BattleType::Chellenge, .reportsKills = true},
        {.type = BattleType::Capture, .reportsKills = true},
        {.type = BattleType::Gate, .reportsKills = true, .isFieldBoss = true},
        {.type = BattleType::Boss, .reportsKills = true},
        {.type = BattleType::Labyrinth, .isLabyrinth = true},
        {.type = BattleType::Labyrinth, .isLabyrinth = true, .isFloorBoss = true},
        {.type = BattleType::DailyStage, .isOnceADay = true},
    };
    const auto place = static_cast<size_t>(mode);
    return place < std::size(RULES) ? &RULES[place] : nullptr;
}
