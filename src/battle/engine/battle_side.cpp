/*
 * Passes timers, turn ends and removal on to the units of a side.
 */
#include "battle/engine/battle_side.h"

#include "battle/skills/field/battle_field.h"
#include "battle/units/target_base.h"
#include "engine/scene/object.h"

void BattleSide::Update() {
    ForEach([](TargetBase& unit) { unit.TurnTimer(); });
}

void BattleSide::TurnEndprocess() {
    if (!BattleField::isSimulate) ForEach([](TargetBase& unit) { unit.Dead(); });
    ForEach([](TargetBase& unit) { unit.TurnEndprocess(); });
}

void BattleSide::Destroy() {
    // Clear comes second, for the walk still needs the units.
    ForEach([](TargetBase& unit) { unit.Owner().Destroy(); });
    Clear();
}
