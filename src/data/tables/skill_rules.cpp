/*
 * Turns the text rows of skills and roles into rules that hold enumeration values and direct links
 * to roles. SkillRules builds all rules first and links them afterwards, so following a chain of
 * roles later takes no search by id.
 */
#include "data/tables/skill_rules.h"

#include "data/skills/enum_helper.h"
#include "data/tables/rows/skills.h"
#include "engine/number.h"

namespace {

std::vector<RoleLink> Links(const std::vector<std::string>& ids) {
    std::vector<RoleLink> links;
    // Only the id is set; SkillRules::Link fills in the role later.
    for (const std::string& id : ids) links.push_back({id});
    return links;
}

template <class T>
void Read(std::string_view text, T& value) {
    // T comes from the member passed in, so changing a member's type also changes how its text is
    // read.
    value = EnumHelper::GetEnum<T>(text);
}

}  // namespace

RoleValue::RoleValue(const std::vector<float>& list) : entries(static_cast<int>(list.size())) {
    // Missing entries leave the defaults: a list with only 1.5 sets number and not talent. Entries
    // after the second are counted but not read.
    if (entries > 0) number = list[0];
    if (entries > 1) talent = ToInt(list[1]);
}

RoleRule::RoleRule(const SkillRoleData& row)
    : idx(row.idx),
      rateValue(row.rateValue),
      referAValue(row.referAValue),
      referBValue(row.referBValue),
      effectName(row.effectName),
      child(Links(row.child)) {
    Read(row.use, use);
    Read(row.invoke_target, invoke_target);
    Read(row.invoke, invoke);
    Read(row.variety, variety);
    Read(row.invokeRate, invokeRate);
    Read(row.type, type);
    Read(row.referCondition, referCondition);
    Read(row.referA, referA);
    Read(row.referB, referB);
    Read(row.referARate, referARate);
    Read(row.referBRate, referBRate);
    Read(row.referFormal, referFormal);
    Read(row.targetFilter, targetFilter);
    Read(row.targetFilterValue, targetFilterValue);
    Read(row.targetConA, targetConA);
    Read(row.targetConB, targetConB);
    Read(row.targetConValue, targetConValue);
    Read(row.target, target);
    Read(row.targetRange, targetRange);
    Read(row.timeDelay, timeDelay);
    Read(row.projectile, projectile);
}

SkillRule::SkillRule(const SkillData& row)
    : idx(row.idx),
      name(row.name),
      skillRole(Links(row.skillRole)),
      sequenceCnt(row.sequenceCnt),
      effectName(row.effectName) {
    Read(row.type, type);
    Read(row.moveType, moveType);
    Read(row.targetType, targetType);
    Read(row.effectPos, effectPos);
}

std::string SkillRule::GetName() const {
    return DisplayText(name);
}

SkillRules::SkillRules(const Skills& skills, const SkillRoles& roles) {
    // All roles must be stored before the first link is made, since a role may name a child that
    // comes later in the table. The links point into roles_, so it must stay unchanged afterwards.
    for (const auto& [key, row] : roles.skillRole) roles_.try_emplace(key, row);
    for (const auto& [key, row] : skills.skill) skills_.try_emplace(key, row);
    for (auto& [key, role] : roles_) Link(role.child);
    for (auto& [key, skill] : skills_) Link(skill.skillRole);
}

void SkillRules::Link(std::vector<RoleLink>& links) const {
    for (RoleLink& link : links)
        if (link.id != "0") link.role = GetRole(Trim(link.id));
}

const SkillRule* SkillRules::Get(int skill) const {
    const auto found = skills_.find(skill);
    return found == skills_.end() ? nullptr : &found->second;
}

const RoleRule* SkillRules::GetRole(std::string_view role) const {
    const auto found = roles_.find(std::string(role));
    return found == roles_.end() ? nullptr : &found->second;
}
