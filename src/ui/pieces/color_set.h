#pragma once

#include <vector>

#include "core/singletons.h"
#include "engine/record/fields.h"

// The colours of texts in battle and of the summoners' hair, as its layout gives them.
class ColorSet : public TSingletonMonoDD<ColorSet> {
public:
    Color Basic, SKILL, DAMAGE, CRITICAL, MISS, HEAL, DOT, HOT, BUFF, DEBUFF, EXTRA;
    std::vector<Color> hairColor;  // by the number of the colour

    void Started() override;

    FIELDS(ColorSet, Basic, SKILL, DAMAGE, CRITICAL, MISS, HEAL, DOT, HOT, BUFF, DEBUFF, EXTRA, hairColor)
};
