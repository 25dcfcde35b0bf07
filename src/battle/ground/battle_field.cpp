/*
 * Gives units access to the battle's configuration and boards. Calls about a unit go to the board
 * of its own side, which is found by its controlType; a unit of side None belongs to no board.
 */
#include "battle/ground/battle_field.h"

#include "battle/units/target_base.h"

namespace {

template <class Row>
const Row& OrNone(const Row* row) {
    // One default row for each type, which lives as long as the program, so the returned reference
    // stays valid.
    static const Row none;
    return row ? *row : none;
}

}  // namespace

BattleField::~BattleField() {
    if (current == this) current = nullptr;
}

const JsonData::BasicCfg& BattleField::Basic() const {
    return OrNone(_Config.GetBasic());
}
const JsonData::SummonCfg& BattleField::Summon() const {
    return OrNone(_Config.GetSummon());
}
const JsonData::WeaponCfg& BattleField::Weapon() const {
    return OrNone(_Config.GetWeapon());
}
const JsonData::AttributeCfg& BattleField::Attribute() const {
    return OrNone(_Config.GetAttribute());
}

CellPos BattleField::GetPetPos(const TargetBase& unit) {
    const Data::ControlType side = unit.GetState().controlType;
    return side == Data::ControlType::None ? CellPos{} : GetTargetBase(side, true).GetPetPos(&unit);
}

void BattleField::PetDestroy(const TargetBase& unit) {
    const Data::ControlType side = unit.GetState().controlType;
    if (side != Data::ControlType::None) GetTargetBase(side, true).PetDestroy(&unit);
}

void BattleField::RefreshGlobalPassive() {
    Board* const boards[] = {&GetTargetBase(Data::ControlType::Player, true),
                             &GetTargetBase(Data::ControlType::Enemy, true)};
    // Both boards are emptied of old values before anyone gives new ones. In a single loop, a
    // later unit's removal would wipe out what an earlier unit had just given it.
    for (Board* board : boards) board->ForEach([](TargetBase& unit) { unit.RemoveAllGlobalPassive(); });
    for (Board* board : boards) board->ForEach([](TargetBase& unit) { unit.UseGlobalPassive(); });
}
