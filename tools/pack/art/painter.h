#pragma once

#include <string>
#include <vector>

#include "tools/pack/art/canvas.h"

// A painted sprite or texture. The border is in pixels: left, top, right, bottom.
struct ArtPicture {
    std::string name;
    ArtCanvas canvas;
    int border[4] = {};
    int outside = 0;  // pixels on all sides that are painted around the picture's size
};

struct ArtFile {
    bool isAtlas = true;  // else each picture is a texture of its own
    float scale = 1;
    std::vector<ArtPicture> pictures;
};

// Paints what one art file describes (its format: content/README.md). `styles` is the text of the file
// with the colours, shapes and parts that all art shares. Throws ContentFault.
ArtFile PaintArt(const std::string& text, const std::string& fileName, const std::string& styles);
// The names of an art file's pictures, without painting them.
ArtFile ListArt(const std::string& text, const std::string& fileName);
