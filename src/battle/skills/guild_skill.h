#pragma once

#include <string>
#include <vector>

#include "battle/skills/results.h"
#include "engine/record/ordered_map.h"

struct BoardCell;

// The bonuses that learned guild skills give to a side's units for the whole battle.
namespace GuildSkill {

// The lasting values that a learned skill (key of the guild skill) of this level gives to the unit. A few
// set a value of the unit instead. Skills that are not for this kind of unit give nothing; so does an area
// skill unless it is the chosen one, and it counts by the cell on which the unit stands.
std::vector<ConditionRef> Conditions(TargetBase& unit, int skill, int level, int selectedArea,
                                     const BoardCell* cell);
// A lasting buff without stat and value.
ConditionRef MakeCondition(int skill, std::string stat);

}  // namespace GuildSkill
