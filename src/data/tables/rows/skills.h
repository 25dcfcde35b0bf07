#pragma once

#include <string>
#include <vector>

#include "core/texts/text.h"
#include "engine/record/fields.h"
#include "engine/record/ordered_map.h"

// Columns without a comment hold texts of the enumerations in data/skills/kinds.h.

struct SkillData {
    int idx = 0;
    std::string name;
    std::string useType, type, moveType, targetType;
    std::vector<std::string> skillRole;  // ids of its roles, in the order they run
    int sequenceCnt = 0;                 // which attack animation a summoner plays, from 1
    std::string effectPos;
    std::string effectName;  // empty or "0": none
    std::string info;        // description with places for values, see GetSkillInfo

    std::string GetName() const { return DisplayText(name); }

    FIELDS(SkillData, idx, name, useType, type, moveType, targetType, skillRole, sequenceCnt, effectPos,
           effectName, info)
};

// One step of a skill: when it runs, on whom, and what it does. Lists of values hold a number and which of
// a pet's two talents scales it.
struct SkillRoleData {
    std::string idx;
    std::string use, invoke_target, invoke, variety;
    std::string invokeRate;
    std::vector<float> rateValue;
    std::string type;
    std::string referCondition;
    std::string referA, referARate;
    std::vector<float> referAValue;
    std::string referB, referBRate;
    std::vector<float> referBValue;
    std::string referFormal;
    std::string targetFilter, targetFilterValue, targetConA, targetConB, targetConValue, target, targetRange;
    std::string timeDelay;
    std::string effectName;
    std::string projectile;
    std::vector<std::string> child;  // ids of roles that start after this one

    FIELDS(SkillRoleData, idx, use, invoke_target, invoke, variety, invokeRate, rateValue, type,
           referCondition, referA, referARate, referAValue, referB, referBRate, referBValue, referFormal,
           targetFilter, targetFilterValue, targetConA, targetConB, targetConValue, target, targetRange,
           timeDelay, effectName, projectile, child)
};

struct Skills {
    OrderedMap<int, SkillData> skill;
    FIELDS(Skills, skill)
};

struct SkillRoles {
    OrderedMap<std::string, SkillRoleData> skillRole;
    FIELDS(SkillRoles, skillRole)
};
