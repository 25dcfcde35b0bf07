#include "battle/flow/battle_side.h"

#include "battle/ground/battle_field.h"
#include "battle/units/target_base.h"
#include "engine/scene/object.h"

Quat Facing(Data::ControlType side) {
    const float angle = glm::radians(side == Data::ControlType::Enemy ? -90.0f : 90.0f);
    return glm::angleAxis(angle, Vec3(0, 1, 0));
}

void BattleSide::Update() {
    ForEach([](TargetBase& unit) { unit.TurnTimer(); });
}

void BattleSide::TurnEndprocess() {
    if (!BattleField::isSimulate) ForEach([](TargetBase& unit) { unit.Dead(); });
    ForEach([](TargetBase& unit) { unit.TurnEndprocess(); });
}

void BattleSide::Destroy() {
    ForEach([](TargetBase& unit) { unit.Owner().Destroy(); });
    Clear();
}
