#pragma once

#include <optional>
#include <utility>

#include "battle/skills/results.h"
#include "battle/skills/skill_manager.h"
#include "core/kinds.h"
#include "data/tables/skill_rules.h"

// The elements as conditions and filters call them: Invoke and TargetFilter.
template <class E>
constexpr std::pair<E, Data::Elemental> ELEMENTS[]{
    {E::EPP, Data::Elemental::Earth}, {E::TPP, Data::Elemental::Water}, {E::WPP, Data::Elemental::Wind},
    {E::FPP, Data::Elemental::Fire},  {E::LPP, Data::Elemental::Light}, {E::DPP, Data::Elemental::Dark},
    {E::APP, Data::Elemental::Abyss}};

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
