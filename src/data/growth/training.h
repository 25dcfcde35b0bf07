#pragma once

#include <array>

class PetData;
struct SkillData;
struct SkillRoles;
struct StaticTables;
struct pet_skill_info;
namespace JsonData {
struct SkillBookTable;
}

// What training does to the skills of pets. A skill is known by its book.

// The normal, the active and the passive one; a missing skill has the number 0.
std::array<const pet_skill_info*, 3> SkillsOf(const PetData& pet);
// 1 to 3, the first place that holds a skill; 0 when the pet does not have it.
int PlaceOfSkill(const PetData& pet, int skill);
// The place, from 0, that a hall begins with: of the first skill that can be trained, else the passive one.
int FirstPlace(const PetData& pet, const JsonData::SkillBookTable& books);

// Whether a skill does more with the new talents, and nothing worse: of those that it uses one is higher and
// none lower, in whole percent, as battles take them.
using Talents = std::array<int, 2>;
bool IsGain(const SkillData& skill, const SkillRoles& roles, const Talents& before, const Talents& after);
// The best talent that training can bring to a pet of that grade.
int BestTalent(int grade, const StaticTables& tables);
// The talents that a skill uses are about as good as that; both at once come seldom, so less is enough there.
bool IsFullyTrained(int skill, const Talents& now, int grade, const StaticTables& tables);
// Whether what training has brought is lost with a skill, when another one follows with those talents: one
// that it uses is above theirs, and above what is written.
bool IsTrainingLost(int skill, const Talents& now, const Talents& next, const StaticTables& tables);

// Strong on average, near the most that training brings. A value of 0 is none.
bool IsNearMost(int value1, int value2, int threshold);
