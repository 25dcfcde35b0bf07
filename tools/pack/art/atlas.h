#pragma once

#include "engine/draw/picture/atlas_sheet.h"
#include "engine/draw/picture/image.h"
#include "tools/pack/art/painter.h"

// Lays the pictures of an art file out on one sheet. The same pictures always lie in the same places.
// Throws std::runtime_error when they do not fit.
struct PackedAtlas {
    Image image;
    AtlasSheet sheet;
};
PackedAtlas PackAtlas(const ArtFile& art);
