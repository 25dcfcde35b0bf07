#pragma once

#include <algorithm>
#include <vector>

#include "battle/skills/effect_types.h"
#include "battle/skills/results.h"

// The conditions on a unit, ordered by type.
class ConditionList {
public:
    std::vector<ConditionRef> items;

    bool Has(Skill::Type type) const {
        return std::any_of(items.begin(), items.end(),
                           [type](const auto& each) { return each->type == type; });
    }
};
