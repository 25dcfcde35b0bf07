#pragma once

#include <array>
#include <memory>
#include <vector>

#include "data/model/pets/pet_info.h"

// A skill of a pet that has become another one. Null: it has none there.
struct KeptSkill {
    std::shared_ptr<pet_skill_info> skill;
    bool isNew = false;
};

// Its skills once the new ones have taken the chosen places (1 to 3). A place without a new skill keeps the
// old one.
std::array<KeptSkill, 3> SkillsAfter(const PetSkills& old, const PetSkills& offered,
                                     const std::vector<int>& chosen);
