#pragma once

#include <vector>

#include "engine/draw/picture/texture.h"
#include "engine/draw/shapes.h"

// Where the pictures of glyphs are kept: a few textures that are filled shelf by shelf.
class GlyphSheets {
public:
    explicit GlyphSheets(Texture::Format format) : format_(format) {}

    struct Place {
        TextureRef texture;
        Rect uv;
    };
    // Puts a picture into a sheet. Its pixels follow each other without gaps.
    Place Add(int width, int height, const uint8_t* pixels);
    int SheetCount() const { return sheetCount_; }
    void Clear();

    static constexpr int SIDE = 1024;

private:
    Texture::Format format_;
    TextureRef sheet_;
    int sheetCount_ = 0;
    int x_ = 0;
    int y_ = 0;
    int shelf_ = 0;  // height of the shelf that is being filled
};
