#pragma once

#include <string_view>

#include "tools/pack/art/outline.h"

// The outline of a line of text in the game's round type, with a height of about 100.
ArtOutline TextOutline(std::string_view text);
