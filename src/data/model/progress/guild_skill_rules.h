#pragma once

#include <memory>
#include <optional>
#include <string>

#include "data/model/progress/social_data.h"

namespace JsonData {
struct GuildSkillTable;
}

// What learning guild skills takes.
namespace GuildSkillRules {

using Skills = OrderedMap<int, std::shared_ptr<GuildSkillData>>;

// The summoner is ready for it, and has learned what comes before it.
bool CanRaise(const GuildSkillData& skill, int summonerLevel, const Skills& skills);

// Where each skill stands on the tree. Skills further right need a higher level of the summoner; a column
// ends where a row would have two in it, or one would stand above what comes before it. The first level has
// its own.
OrderedMap<int, int> ColumnsOf(const Skills& skills);

// Skill points for the next levels; each costs as much more as the first.
int64_t PriceOfLevels(const JsonData::GuildSkillPassiveData& skill, int level, int count);
// How many levels the points pay for; 1 also when they pay for none.
int AffordableLevels(const GuildSkillData& skill, int64_t points);

// Contribution points for the next skill points after those bought so far. There may be no more on offer.
int64_t PriceOfPoints(const JsonData::GuildSkillTable& table, int bought, int count);
int AffordablePoints(const JsonData::GuildSkillTable& table, int bought, int64_t contribution);

// What a skill does at a level, in the player's language; none when it has no such level.
std::optional<std::string> EffectAt(const JsonData::GuildSkillTable& table,
                                    const JsonData::GuildSkillPassiveData& skill, int level);

}  // namespace GuildSkillRules
