#pragma once

#include <memory>
#include <string_view>

#include "tools/pack/art/drawing.h"

// The drawing of one emoji, sequences of several characters too, in a square of 128: what stands inside its
// SVG. Throws std::runtime_error for what is none.
std::string_view EmojiShapes(std::string_view emoji);
std::shared_ptr<const ArtDrawing> EmojiDrawing(std::string_view emoji);
