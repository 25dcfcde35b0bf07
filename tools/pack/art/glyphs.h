#pragma once

#include <string_view>

#include "tools/pack/art/canvas.h"
#include "tools/pack/art/outline.h"

// The picture of one emoji (sequences of several characters too), cut to what can be seen.
// Throws std::runtime_error for what the font does not have.
ArtCanvas EmojiPicture(std::string_view emoji);

// The outline of a line of text in the game's round type, with a height of about 100.
ArtOutline TextOutline(std::string_view text);
