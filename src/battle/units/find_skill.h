#pragma once

#include "battle/skills/skill_manager.h"

struct pet_skill_info;
namespace Data {
class SkillBookItemData;
}

// What a unit uses, and how well. Without a skill the answer says what was missing; what becomes of the turn
// is up to the unit.
struct FoundSkill {
    enum Answer { Found, NoBook, NoSkill };

    Answer answer = NoSkill;
    const SkillRule* skill = nullptr;  // only when found
    Potential potential{1000, 1000};

    explicit operator bool() const { return skill; }
};

// A pet's skill is named by its book. A pet without one may name the skill itself.
FoundSkill FindSkill(const pet_skill_info& skill, bool needsBook);
FoundSkill FindSkill(const Data::SkillBookItemData& book);
// A skill that needs no book, at its plain strength.
FoundSkill FindSkill(int skill);
