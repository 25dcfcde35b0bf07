#pragma once

#include <string>

#include "data/skills/kinds.h"

// An entry in the list of what works on a unit: all of one stat or condition together.
struct BuffIconData {
    std::string key;  // the stat or condition
    std::string name;
    float value = 0;
    bool isPercent = false;
    bool isShowValue = false;
    Skill::SkillTypes skillType = {};
};

// How such an entry looks.
struct BuffIconStr {
    std::string icon, bg;
    float alpha = 1;
};
