#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "data/skills/kinds.h"
#include "engine/scene/ref.h"

class TargetBase;

// One buff, debuff, state or lasting value on a unit. The result that brings it and the list of the unit
// share it: what happens to it there is seen by later steps of the skill.
struct SPCondition {
    float sidx = 0;       // the use of the skill that made it
    int skillIdx = 0;     // skill or guild skill
    std::string roldIdx;  // role; for guild skills the name of the stat
    Skill::SkillTypes skillType{};
    Ref<TargetBase> caster;  // none for guild skills
    Skill::Type type{};
    Skill::Refer condition{};  // the stat that it changes
    float value = 0;
    // Above 0: counts down; 0: leaves at the next tick; -1: until the turn ends; below: until removed.
    int leftTurn = 0;
    Skill::Invoke invoke{};
};
using ConditionRef = std::shared_ptr<SPCondition>;

// What one step of a skill does to one unit.
struct SkillActionData {
    float sidx = 0;
    std::string roleIdx;
    Skill::SkillTypes skillType{};
    Skill::TimeDelay timeDelay{};
    std::string effect;
    Skill::Projectile projectile{};
    Ref<TargetBase> caster, target;
    Skill::Type type{};
    float value = 0;
    Skill::Refer refer{};
    bool isCritical = false;
    bool isImmune = false;
    bool isMiss = false;
    bool isReg = false;         // resisted
    bool isReflection = false;  // answers an attack
    bool isKill = false;        // the target will die of it
    int isCounter = 0;          // 1: the caster's element beats the target's; 2: the other way round
    ConditionRef addCondition = std::make_shared<SPCondition>();  // never null
    bool isOneTime = false;                                       // its condition was put on at once
    std::vector<std::function<void()>> whenItLands;               // what is to be seen when it lands
};
using ActionRef = std::shared_ptr<SkillActionData>;
using ActionList = std::vector<ActionRef>;

struct SkillAction {
    ActionList actionDatas;
};

// All that came of one role and of those that followed it.
struct SkillActionBase {
    std::vector<SkillAction> action;
    std::vector<SkillActionBase> childs;

    // Whether the role itself did anything.
    bool HasResult() const {
        for (const SkillAction& each : action)
            if (!each.actionDatas.empty()) return true;
        return false;
    }
    // Every result in order, each role's own before those of its followers.
    template <class Visit>
    void ForEach(const Visit& visit) const {
        for (const SkillAction& each : action)
            for (const ActionRef& result : each.actionDatas) visit(result);
        for (const SkillActionBase& child : childs) child.ForEach(visit);
    }
};
