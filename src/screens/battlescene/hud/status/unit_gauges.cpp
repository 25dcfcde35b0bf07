/*
 * Works out the four shares anew from the unit's state and the battle's settings at each call, and
 * keeps nothing between calls.
 */
#include "screens/battlescene/hud/status/unit_gauges.h"

#include "battle/ground/battle_field.h"
#include "battle/units/target_base.h"
#include "core/ratio.h"
#include "data/stats/state_base.h"

UnitGauges UnitGauges::Of(const TargetBase& unit) {
    // Takes the place of the settings while no battle is current.
    static const JsonData::BasicCfg none;
    const StateBase& state = unit.GetState();
    const JsonData::BasicCfg& config = BattleField::current ? BattleField::current->Basic() : none;
    return {.life = Ratio(static_cast<float>(state.NOW_HP), state.Get(Skill::Refer::HPP)),
            .shield = Ratio(state.shield, state.shieldMax),
            .normal = Ratio<int>(state.normalRtime, config.nTurn),
            .active = Ratio<int>(state.activeRtime, config.nAturn)};
}
