/*
 * Places units on the board and passes timers and turn ends on to the units of a side. StandUp
 * builds the model first, then adds the unit to the model's object.
 */
#include "battle/flow/battle_side.h"

#include "battle/ground/battle_field.h"
#include "battle/look/unit_model.h"
#include "battle/units/pet_base.h"
#include "engine/scene/object.h"

Quat Facing(Data::ControlType side) {
    // The two angles are half a turn apart, so the sides look in opposite directions.
    const float angle = glm::radians(side == Data::ControlType::Enemy ? -90.0f : 90.0f);
    return glm::angleAxis(angle, Vec3(0, 1, 0));
}

PetBase* BattleSide::StandUp(std::shared_ptr<PetData> pet, BoardCell& cell, float scale, bool isReported) {
    UnitModel* model =
        UnitModel::Make(std::to_string(pet->model_idx), BattleField::current->places.map.get(), isReported);
    if (!model) return nullptr;
    Object& body = model->Owner();
    body.SetWorldPosition(cell.position);
    body.SetRotation(Facing(cell.controlType));
    body.SetScale(Vec3(scale));
    // Has to come before the pet is moved into TempSummon.
    const BattlePlaces::Room& room = BattlePlaces::RoomOf(*pet);
    model->FitInto(room.figure, room.aboveHead);
    PetBase& unit = body.Add<PetBase>();
    unit.TempSummon(std::move(pet), cell);
    return &unit;
}

void BattleSide::Update() {
    ForEach([](TargetBase& unit) { unit.TurnTimer(); });
}

void BattleSide::TurnEndprocess() {
    // Dead runs for all units before the first of them processes the turn's end.
    if (!BattleField::isSimulate) ForEach([](TargetBase& unit) { unit.Dead(); });
    ForEach([](TargetBase& unit) { unit.TurnEndprocess(); });
}
