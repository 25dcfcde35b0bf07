#pragma once

#include <array>
#include <vector>

#include "engine/maths.h"
#include "engine/record/enum_names.h"

// The colours of battle texts, by name.
enum class BattleColor { Basic, SKILL, DAMAGE, CRITICAL, MISS, HEAL, DOT, HOT, BUFF, DEBUFF, EXTRA, White };
ENUM_NAMES(BattleColor, Basic, SKILL, DAMAGE, CRITICAL, MISS, HEAL, DOT, HOT, BUFF, DEBUFF, EXTRA, White)

// What they look like. The interface's colour set fills it in; until then all is white.
struct BattleColors {
    static inline std::array<Color, static_cast<size_t>(BattleColor::White) + 1> colors{};
    static inline std::vector<Color> hairColor;  // of summoners, by number

    static const Color& Of(BattleColor name) { return colors[static_cast<size_t>(name)]; }
};
