#pragma once

#include <string>

#include "battle/ground/battle_color.h"
#include "battle/skills/results.h"
#include "core/kinds.h"

struct SkillRule;

// The running commentary of a battle, line by line in the chat's battle group. It also adds up what each
// unit has dealt, taken and healed.
namespace LogSystem {

// A unit uses a skill, or nothing comes of it.
void LogSkill(const TargetBase& my, const SkillRule& skill, bool isMiss);
// A result has reached its target.
void LogBattle(const SkillActionData& data);
// A condition has run out or was taken away.
void LogRemoveBuffDebuff(const TargetBase& my, const SPCondition& condition);

// Hears every line too, as plain text without colours; for battles that nobody sees. Unset: nobody.
inline void (*listener)(const std::string& line) = nullptr;

}  // namespace LogSystem
