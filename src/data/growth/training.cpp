/*
 * Answers questions about a pet's three skills and the two talents that training changes. FindUsed
 * gathers which talents a skill draws on, and IsGain, IsFullyTrained and IsTrainingLost judge by
 * those alone. Functions that take a pet read its three skill pointers without a check, so a
 * missing skill has to be an object with the number 0, not null.
 */
#include "data/growth/training.h"

#include <algorithm>

#include "core/global/global_data.h"
#include "data/model/pets/pet_data.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/skills.h"
#include "data/tables/skill_rules.h"
#include "data/tables/static_tables.h"

namespace {

using Data::GlobalData;

// Goes down through the child roles and marks talent 1 in used[0], talent 2 in used[1]. Marks are
// only set, so the caller starts with both false. The recursion ends where no known child is left,
// so roles must not contain themselves.
void FindUsed(const std::vector<std::string>& ids, const SkillRoles& roles, std::array<bool, 2>& used) {
    for (const std::string& id : ids) {
        const SkillRoleData* role = roles.skillRole.Get(id);
        if (!role) continue;
        for (const RoleValue value : {role->rateValue, role->referAValue, role->referBValue})
            if (value.talent == 1 || value.talent == 2) used[static_cast<size_t>(value.talent - 1)] = true;
        FindUsed(role->child, roles, used);
    }
}

// Follows the book to its skill row. If either is missing, both marks stay false: IsFullyTrained
// then says yes and IsTrainingLost no.
std::array<bool, 2> FindUsed(int skill, const StaticTables& tables) {
    const auto book = FindRow(tables._SkillBookTable, &JsonData::SkillBookTable::petskillbook, skill);
    const auto row = book ? FindRow(tables._Skills, &Skills::skill, book->m_npointtoidx) : nullptr;
    std::array<bool, 2> used{};
    if (row && tables._SkillRoles) FindUsed(row->skillRole, *tables._SkillRoles, used);
    return used;
}

}  // namespace

std::array<const pet_skill_info*, 3> SkillsOf(const PetData& pet) {
    return {pet.skill_normal.get(), pet.skill_active.get(), pet.skill_passive.get()};
}

int PlaceOfSkill(const PetData& pet, int skill) {
    const auto skills = SkillsOf(pet);
    // Missing skills have the number 0, so without the test for skill > 0 a question about 0 would
    // find an empty place.
    for (size_t i = 0; i < skills.size(); ++i)
        if (skill > 0 && skills[i]->skill_idx == skill) return static_cast<int>(i) + 1;
    return 0;
}

int FirstPlace(const PetData& pet, const JsonData::SkillBookTable& books) {
    const auto skills = SkillsOf(pet);
    for (size_t i = 0; i < skills.size(); ++i) {
        const auto* book = books.petskillbook.Get(skills[i]->skill_idx);
        if (book && book->m_breinforce == 1) return static_cast<int>(i);
    }
    return static_cast<int>(skills.size()) - 1;
}

bool IsGain(const SkillData& skill, const SkillRoles& roles, const Talents& before, const Talents& after) {
    std::array<bool, 2> used{};
    FindUsed(skill.skillRole, roles, used);
    bool isMore = false;
    for (size_t i = 0; i < used.size(); ++i) {
        // Both sides are divided before the subtraction, so only whole percents count: 1009 to
        // 1010 is a gain, 1001 to 1009 is none.
        const int gain = used[i] ? after[i] / 10 - before[i] / 10 : 0;
        // One loss decides, even if the other talent has risen.
        if (gain < 0) return false;
        isMore |= gain > 0;
    }
    return isMore;
}

int BestTalent(int grade, const StaticTables& tables) {
    const auto limits =
        FindRow(tables._GlobalConfigureTable, &JsonData::GlobalConfigureTable::petskillvaluemax, grade);
    return limits ? limits->m_nskillvaluetmax : GlobalData::STATUS_RATE;
}

bool IsFullyTrained(int skill, const Talents& now, int grade, const StaticTables& tables) {
    constexpr int NEAR = 10, NEAR_WITH_BOTH = 50;
    const auto used = FindUsed(skill, tables);
    // With a best talent of 1200, a skill that uses one talent needs 1190, and one that uses both
    // needs 1150 in each.
    const int enough = BestTalent(grade, tables) - (used[0] && used[1] ? NEAR_WITH_BOTH : NEAR);
    return (!used[0] || now[0] >= enough) && (!used[1] || now[1] >= enough);
}

bool IsTrainingLost(int skill, const Talents& now, const Talents& next, const StaticTables& tables) {
    const auto used = FindUsed(skill, tables);
    // A following talent below STATUS_RATE is raised to it first, so a talent that is no higher
    // than STATUS_RATE is never counted as lost.
    for (size_t i = 0; i < used.size(); ++i)
        if (used[i] && now[i] / 10 > std::max(next[i], GlobalData::STATUS_RATE) / 10) return true;
    return false;
}

bool IsNearMost(int value1, int value2, int threshold) {
    const int count = (value1 > 0) + (value2 > 0);
    // Values of 0 do not pull the mean down: 80 and 0 give 80, while 80 and 91 give 85, cut to an
    // integer. The check of count avoids a division by zero.
    const int mean = count > 0 ? (value1 + value2) / count : 0;
    return mean >= threshold;
}
