#pragma once

#include <array>
#include <vector>

#include "battle/ground/board.h"
#include "battle/skills/results.h"

struct RoleLink;
struct RoleRule;
struct SkillRule;

// A skill's two talents in thousandths.
using Potential = std::array<int, 2>;

// How units use their skills. Everything is worked out at once, before any of it is shown: rolls, targets,
// amounts, predicted deaths and the roles that follow.
namespace SkillManager {

// One role of a skill that a unit uses, on the picked target if there is one.
SkillActionBase UseSkill(const SkillRule& skill, TargetBase& my, const RoleLink& role,
                         TargetBase* selectTarget, const Potential& potential);
// Every role of the skill for this occasion; `cause` is the result that reported it, or null.
std::vector<SkillActionBase> UsePassiveSkill(const SkillRule& skill, TargetBase& my, Skill::Use use,
                                             const ActionRef& cause, const Potential& potential,
                                             bool isHideHUD);
bool FindPassiveSkill(const SkillRule& skill, Skill::Use use);

// Whom a role reaches, in order; a unit may be there more than once.
std::vector<TargetBase*> FindTargets(TargetBase& my, TargetBase* selectTarget, const RoleRule& role,
                                     const ActionList& causes);
// Whoever stands on one cell is hit with a base target on the other.
bool Reaches(Skill::TargetRange range, CellPos base, CellPos other);

// Skills can answer each other without end. Whoever applies the results of a passive skill at once holds one
// of these meanwhile: so many levels deep, and after so many roles in all, nothing answers any more.
class Nesting {
public:
    static constexpr int LEVELS = 32, ROLES = 4000;

    Nesting();
    ~Nesting();
    Nesting(const Nesting&) = delete;
    Nesting& operator=(const Nesting&) = delete;
    bool IsTooDeep() const;
};

}  // namespace SkillManager
