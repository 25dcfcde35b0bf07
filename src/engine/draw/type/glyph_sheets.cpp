/*
 * Packs pictures from left to right on shelves as high as their tallest picture, and opens another
 * sheet when the newest has no room below.
 */
#include "engine/draw/type/glyph_sheets.h"

#include <algorithm>

namespace {

constexpr int GAP = 1;  // empty pixels that keep neighbours out of each other's smoothed edges

}  // namespace

GlyphSheets::Place GlyphSheets::Add(int width, int height, const uint8_t* pixels) {
    if (width + GAP > SIDE || height + GAP > SIDE || width <= 0 || height <= 0) return {};
    if (x_ + width + GAP > SIDE) {
        x_ = 0;
        y_ += shelf_;
        shelf_ = 0;
    }
    if (!sheet_ || y_ + height + GAP > SIDE) {
        sheet_ = Texture::MakeSheet(SIDE, SIDE, format_);
        ++sheetCount_;
        x_ = y_ = shelf_ = 0;
    }
    sheet_->Put(x_, y_, width, height, pixels);
    Vec2 corner(x_, y_);
    // Rows count from the top but Rect points up, so `min` takes the picture's lower edge.
    Place place{
        sheet_,
        {{corner.x / SIDE, (corner.y + height) / SIDE}, {(corner.x + width) / SIDE, corner.y / SIDE}}};
    x_ += width + GAP;
    shelf_ = std::max(shelf_, height + GAP);
    return place;
}

void GlyphSheets::Clear() {
    // Without a sheet, the next Add opens one and resets the position.
    sheet_ = nullptr;
    sheetCount_ = 0;
}
