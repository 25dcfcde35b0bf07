#pragma once

#include <memory>
#include <string_view>

#include "tools/pack/art/drawing.h"

// The drawing of one emoji, sequences of several characters too. Throws std::runtime_error for what is none.
std::shared_ptr<const ArtDrawing> EmojiDrawing(std::string_view emoji);
