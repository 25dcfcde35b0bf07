#pragma once

#include <string>

#include "engine/draw/picture/image.h"

// A WebP file as small as it gets without a visible loss: players download it once, we write it rarely.
std::string WritePicture(const Image& image);
