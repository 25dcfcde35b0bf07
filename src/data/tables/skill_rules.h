#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "data/skills/kinds.h"

struct SkillData;
struct SkillRoleData;
struct Skills;
struct SkillRoles;

// A number of a role, and which of the user's two talents scales it.
struct RoleValue {
    int entries = 0;  // how many the table gave; two are right
    float number = 0;
    int talent = 0;  // 1 or 2; any other: none

    RoleValue() = default;
    RoleValue(const std::vector<float>& list);
};

struct RoleRule;

// A role as it is named by a skill or by another role; null when the tables lack it.
struct RoleLink {
    std::string id;
    const RoleRule* role = nullptr;
};

// A step of a skill, ready for use: the same as its row, its texts turned into enumerators.
struct RoleRule {
    std::string idx;
    Skill::Use use{};
    Skill::InvokeTarget invoke_target{};
    Skill::Invoke invoke{};
    Skill::Variety variety{};
    Skill::InvokeRate invokeRate{};
    RoleValue rateValue;
    Skill::Type type{};
    Skill::ReferCondition referCondition{};
    Skill::Refer referA{}, referB{};
    Skill::InvokeRate referARate{}, referBRate{};
    RoleValue referAValue, referBValue;
    Skill::ReferFormal referFormal{};
    Skill::TargetFilter targetFilter{};
    Skill::TargetFilterValue targetFilterValue{};
    Skill::Refer targetConA{}, targetConB{};
    Skill::TargetConValue targetConValue{};
    Skill::SkillTarget target{};
    Skill::TargetRange targetRange{};
    Skill::TimeDelay timeDelay{};
    std::string effectName;
    Skill::Projectile projectile{};
    std::vector<RoleLink> child;

    RoleRule() = default;
    // A text that names nothing is logged and reads as NONE. The links stay open.
    explicit RoleRule(const SkillRoleData& row);

    // Its effect belongs to the whole side and is renewed whenever the board changes.
    bool IsGlobalPassive() const {
        return referBRate == Skill::InvokeRate::NT && referBValue.entries > 1 && referBValue.number == -3;
    }
};

struct SkillRule {
    int idx = 0;
    std::string name;  // source text
    Skill::SkillTypes type{};
    Skill::SkillMoveTypes moveType{};
    Skill::TargetTypes targetType{};
    std::vector<RoleLink> skillRole;
    int sequenceCnt = 0;
    Skill::SkillEffectPos effectPos{};
    std::string effectName;

    SkillRule() = default;
    explicit SkillRule(const SkillData& row);
    std::string GetName() const;
};

// All skills and roles, made once from their tables. Its rows stay where they are as long as it lives.
class SkillRules {
public:
    SkillRules(const Skills& skills, const SkillRoles& roles);
    SkillRules(const SkillRules&) = delete;
    SkillRules& operator=(const SkillRules&) = delete;

    // Null for an unknown key.
    const SkillRule* Get(int skill) const;
    const RoleRule* GetRole(std::string_view role) const;

private:
    void Link(std::vector<RoleLink>& links) const;

    std::unordered_map<int, SkillRule> skills_;
    std::unordered_map<std::string, RoleRule> roles_;
};
