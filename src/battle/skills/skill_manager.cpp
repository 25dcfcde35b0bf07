/*
 * Works out what follows when a unit uses a role of a skill: it picks the results that the role
 * may see, lets CheckInvoke and Act do the work and hands what came out to the child roles as
 * their causes. The answer is a tree that mirrors this descent. An active use comes in with no
 * causes, a passive one with a list that is empty or holds its one cause. Counters shared by the
 * whole file bound the recursion, and an exception in one role is reported without ending the
 * others.
 */
#include "battle/skills/skill_manager.h"

#include <algorithm>

#include "battle/ground/battle_field.h"
#include "battle/skills/log/log_system.h"
#include "battle/skills/role_run.h"
#include "battle/units/target_base.h"
#include "core/global/global_data.h"
#include "core/notices.h"
#include "engine/log.h"
#include "engine/time/clock.h"

using Skill::Use;

namespace {

int depth = 0, roles = 0;
bool isReported = false;

// Keeps a role from answering its own results. Just the direct causes are compared, so two roles
// that set each other off in turn are not caught here; the Nesting limits end those.
bool IsResultOf(const ActionList* causes, const std::string& role) {
    return causes &&
           std::ranges::any_of(*causes, [&](const ActionRef& cause) { return cause->roleIdx == role; });
}

void Report(const std::string& role, const char* reason) {
    const std::string text = "Skill role " + role + ": " + reason;
    Log::Error(text);
    PushFault(text);
}

// Which results a role of this use gets to see: none at all, or those that have set it off. Null: it does not
// run.
const ActionList* CausesFor(Use use, const ActionList* causes) {
    // Static, because its address is handed out and must outlive the call.
    static const ActionList none;
    switch (use) {
        case Use::ATTACK:
        case Use::CREATED:
        case Use::NORMAL_TURN:
        case Use::NORMAL_ATT:
        case Use::ACTIVE_ATT:
        case Use::TURN_END:
        case Use::BD_REMOVE:
        case Use::HIDING_ADD:
        case Use::ACTIVE_TURN:
        case Use::DEBUFF_REG:
        case Use::RECOVERY_TURN:
            return &none;
        case Use::BD_ADD:
            return causes ? causes : &none;
        // One kill is enough, and the role then sees the whole list, other results included.
        case Use::KILL:
            return causes && std::ranges::any_of(*causes, &SkillActionData::isKill, &ActionRef::operator*)
                       ? causes
                       : nullptr;
        // Passed on as they are: with null, as from UseSkill, the role does not run, while the
        // empty list that UsePassiveSkill makes without a cause still lets it go on to
        // CheckInvoke.
        case Use::CONNECT:
        case Use::ATTACKED:
        case Use::ADD_ROLE:
        case Use::DAMAGED:
        case Use::DIE:
            return causes;
        case Use::NONE:
            break;
    }
    return nullptr;
}

SkillActionBase UseRole(const RoleRun& run, const ActionList* causes);

SkillActionBase UseLink(const RoleLink& link, const SkillRule& skill, TargetBase& my,
                        const ActionList* causes, TargetBase* selectTarget, const Potential& potential,
                        float sidx) {
    if (link.id == "0" || IsResultOf(causes, link.id)) return {};
    if (!link.role) {
        Log::Warning("Not find role - ", link.id);
        return {};
    }
    return UseRole({skill, *link.role, my, selectTarget, potential, sidx}, causes);
}

SkillActionBase UseRole(const RoleRun& run, const ActionList* causes) {
    SkillActionBase tree;
    const SkillManager::Nesting nesting;
    if (nesting.IsTooDeep()) return tree;
    ++roles;
    try {
        if (IsResultOf(causes, run.role.idx)) return tree;
        const ActionList* seen = CausesFor(run.role.use, causes);
        if (!seen) return tree;
        const auto invoked = CheckInvoke(run, *seen, run.role.use == Use::BD_ADD);
        tree.action.push_back({invoked ? Act(run, *invoked) : ActionList()});
        const ActionList& results = tree.action.back().actionDatas;
        if (results.empty()) return tree;
        // The followers get every result of this role as causes, no picked target, and the same
        // sidx. The reference to the results holds because the action list of the tree grows no
        // more.
        for (const RoleLink& child : run.role.child)
            if (child.id != run.role.idx)
                tree.childs.push_back(
                    UseLink(child, run.skill, run.my, &results, nullptr, run.potential, run.sidx));
    } catch (const std::exception& fault) {
        Report(run.role.idx, fault.what());
    }
    return tree;
}

float Now() {
    return static_cast<float>(Time::SinceStart());
}

}  // namespace

namespace SkillManager {

// Only the outermost one resets the counters, so whatever is set off within it shares one budget
// of roles and one report.
Nesting::Nesting() {
    if (depth++ > 0) return;
    roles = 0;
    isReported = false;
}

Nesting::~Nesting() {
    --depth;
}

// The 32nd level still runs and the 33rd is refused; likewise role 4000 runs and the next does
// not, as UseRole asks before it counts.
bool Nesting::IsTooDeep() const {
    const bool isTooDeep = depth > LEVELS || roles >= ROLES;
    if (isTooDeep && !isReported) {
        isReported = true;
        Log::Error("Skills answer each other without end; stopped after ", roles, " roles");
    }
    return isTooDeep;
}

SkillActionBase UseSkill(const SkillRule& skill, TargetBase& my, const RoleLink& role,
                         TargetBase* selectTarget, const Potential& potential) {
    return UseLink(role, skill, my, nullptr, selectTarget, potential, Now());
}

std::vector<SkillActionBase> UsePassiveSkill(const SkillRule& skill, TargetBase& my, Use use,
                                             const ActionRef& cause, const Potential& potential,
                                             bool isHideHUD) {
    ActionList causes;
    if (cause) causes.push_back(cause);
    std::vector<SkillActionBase> trees;
    for (const RoleLink& link : skill.skillRole)
        if (link.role && link.role->use == use)
            trees.push_back(UseRole({skill, *link.role, my, nullptr, potential, Now()}, &causes));
    // Followers run only after a role with results, so looking at the top of each tree is enough.
    if (!isHideHUD && std::ranges::any_of(trees, &SkillActionBase::HasResult)) {
        LogSystem::LogSkill(my, skill, false);
        my.ShowHudText(skill.GetName(), BattleColor::SKILL);
        BattleField::hudDelay += Data::GlobalData::HUD_DELAY;
    }
    return trees;
}

bool FindPassiveSkill(const SkillRule& skill, Use use) {
    return std::ranges::any_of(skill.skillRole,
                               [use](const RoleLink& link) { return link.role && link.role->use == use; });
}

}  // namespace SkillManager
