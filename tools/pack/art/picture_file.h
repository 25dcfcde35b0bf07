#pragma once

#include <string>

#include "engine/draw/picture/image.h"

// Cut-out cards and pieces of windows keep every edge. Skies, grounds and other large paintings have soft
// colours all over, which take a third of the room when they are written as photographs are.
enum class PictureSort { Cutout, Painting };

// A WebP file as small as it gets without a visible loss: players download it once, we write it rarely.
std::string WritePicture(const Image& image, PictureSort sort);
