#pragma once

#include <string_view>

#include "engine/maths.h"

// The colours that a layout may name instead of writing digits. "ink/40" is ink with 40 percent of its
// opacity. False, and nothing changed, for any other text.
bool ReadNamedColor(std::string_view text, Color& color);

// The colour of that name.
Color NamedColor(std::string_view name);

// The colours that the game's code writes into texts cannot all be read on every ground: answers how such a
// colour looks on dark panels, or on cream paper.
Color OnGround(const Color& color, bool isDark);
