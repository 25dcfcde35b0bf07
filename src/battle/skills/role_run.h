#pragma once

#include <optional>

#include "battle/skills/results.h"
#include "battle/skills/skill_manager.h"
#include "data/skills/skill_rules.h"

// One role at work.
struct RoleRun {
    const SkillRule& skill;
    const RoleRule& role;
    TargetBase& my;
    TargetBase* selectTarget;  // picked by the player, or null
    const Potential& potential;
    float sidx;  // the same for all that comes of one use of a skill
    // A role for the whole side counts as such, whatever the skill is.
    Skill::SkillTypes skillType = role.IsGlobalPassive() ? Skill::SkillTypes::G_PASSIVE : skill.type;

    // The number, scaled by its talent. One without a second entry is a fault of the table and ends the role.
    float ValueOf(const RoleValue& value) const;
};

// Whether the role acts on what has happened, and on which of these results: all, or those that meet its
// condition. In the mode for added conditions only the results themselves are looked at.
std::optional<ActionList> CheckInvoke(const RoleRun& run, const ActionList& causes, bool isBDAdd);

// What the role does to each of its targets. Some of it happens at once: deaths are foretold, the caster is
// healed or seen, and what lasts only for this turn is put on.
ActionList Act(const RoleRun& run, const ActionList& causes);
