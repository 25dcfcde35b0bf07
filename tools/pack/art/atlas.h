#pragma once

#include <vector>

#include "engine/draw/picture/atlas_sheet.h"
#include "engine/draw/picture/image.h"
#include "tools/pack/art/painter.h"

// Lays the pictures of an art file out on pages. These are small: a phone's graphics chip holds only those of
// which something is seen. The same pictures always lie in the same places. Throws std::runtime_error for one
// that is too large.
struct PackedAtlas {
    std::vector<Image> pages;
    AtlasSheet sheet;
};
PackedAtlas PackAtlas(const ArtFile& art);
