#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "battle/skills/results.h"

// The bonuses that learned guild skills give to a side's units for the whole battle.
namespace GuildSkill {

// The skills that count in battle, by the key of their first level.
enum Index : int {
    // Of the summoner
    BeastsPower = 5100301,
    MagicCharge = 5100401,
    SkillUp = 5101201,
    Berserker = 5101301,
    Precision = 5101401,
    Overload = 5101601,
    Concentration = 5101701,
    DestPower = 5101901,
    BloodSucker = 5102001,
    MpAbsorb = 5102101,
    // Of pets
    Summoning = 5100101,
    FirePower = 5100201,
    WaterPower = 5100501,
    EarthPower = 5100801,
    WindPower = 5101101,
    LightPower = 5101501,
    DarkPower = 5101801,
    AbyssPower = 5102201,
    // Areas: a side chooses one, and it counts by the cell on which a pet stands.
    BasicSummonArea = 5200101,
    MiddleSummonArea = 5200201,
    AdvancedummonArea1 = 5200301,
    AdvancedummonArea2 = 5200401,
};

// The lasting values that a learned skill (its key) gives to the unit at this level. Three skills set a value
// of the unit instead or besides. Skills for the other kind of unit give nothing.
std::vector<ConditionRef> Conditions(TargetBase& unit, int skill, int level);

// The same for an area skill. Board numbers are cell numbers from 1.
bool IsAreaSkill(int skill);
std::vector<ConditionRef> AreaConditions(TargetBase& unit, int skill, int level, int boardNumber);

// A lasting buff, its stat and value still to be set. `name` tells it from others of the same skill.
ConditionRef MakeCondition(int skill, std::string name);

// What an area skill says on a cell of the deck, and that text with the values that the player has learned.
struct AreaSkillContent {
    int pos;  // board number
    std::string content;
};
std::vector<AreaSkillContent> AreaContents(int skill);
std::string GetContentStr(int skill, std::string_view content);

}  // namespace GuildSkill
