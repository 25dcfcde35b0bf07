/*
 * Builds the three skills place by place, sharing the pointers it is given.
 */
#include "data/growth/skill_keeping.h"

#include <algorithm>

std::array<KeptSkill, 3> SkillsAfter(const PetSkills& old, const PetSkills& offered,
                                     const std::vector<int>& chosen) {
    std::array<KeptSkill, 3> skills;
    for (size_t i = 0; i < skills.size(); ++i) {
        // Chosen places count from 1: a 2 takes offered[1].
        const bool isNew = offered[i] && std::ranges::count(chosen, static_cast<int>(i) + 1) > 0;
        skills[i] = {isNew ? offered[i] : old[i], isNew};
    }
    return skills;
}
