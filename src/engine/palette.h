#pragma once

#include <string_view>

#include "engine/maths.h"

// The colours that a layout may name instead of writing digits. "ink/40" is ink with 40 percent of its
// opacity. False, and nothing changed, for any other text.
bool ReadNamedColor(std::string_view text, Color& color);

// The game's code colours texts for light paper. On dark grounds some of them are exchanged, so that they
// can be read there as well.
Color OnDark(const Color& color);
