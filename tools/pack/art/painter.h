#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "tools/pack/art/canvas.h"

// A painted sprite or texture. The border is in pixels: left, top, right, bottom.
struct ArtPicture {
    std::string name;
    ArtCanvas canvas;
    int border[4] = {};
    int outside = 0;  // pixels on all sides that are painted around the picture's size
    bool repeat = false;
};

struct ArtFile {
    bool isAtlas = true;  // else each picture is a texture of its own
    float scale = 1;
    std::vector<ArtPicture> pictures;
};

// What all art files share.
struct ArtShelf {
    std::string styles;              // the text of the file with the colours, shapes and parts
    std::filesystem::path drawings;  // the folder of the SVG files
};

// Paints what one art file describes (its format: content/README.md). Throws ContentFault.
ArtFile PaintArt(const std::string& text, const std::string& fileName, const ArtShelf& shelf);
// The files of the drawings that a text of this kind names.
std::vector<std::filesystem::path> DrawingsIn(const std::string& text, const ArtShelf& shelf);
// The names of an art file's pictures, without painting them.
ArtFile ListArt(const std::string& text, const std::string& fileName);
