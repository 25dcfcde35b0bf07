/*
 * Keeps the picture's size in real pixels and works out the other measures from it on each call.
 */
#include "engine/draw/screen.h"

#include <algorithm>

namespace {

int width = 1280;
int height = 720;
uint32_t version = 1;

}  // namespace

int Screen::PixelWidth() {
    return width;
}

int Screen::PixelHeight() {
    return height;
}

float Screen::Aspect() {
    return float(width) / float(height);
}

Vec2 Screen::LayoutSize() {
    return {LAYOUT_HEIGHT * Aspect(), LAYOUT_HEIGHT};
}

Rect Screen::World() {
    return {{-Aspect(), -1}, {Aspect(), 1}};
}

float Screen::PixelScale() {
    return float(height) / LAYOUT_HEIGHT;
}

void Screen::SetSize(int pixelWidth, int pixelHeight) {
    // At least 1 each, so that Aspect never divides by zero.
    pixelWidth = std::max(pixelWidth, 1);
    pixelHeight = std::max(pixelHeight, 1);
    // An unchanged size must keep its version, or Font::Version would drop its glyph pictures for
    // nothing.
    if (pixelWidth == width && pixelHeight == height) return;
    width = pixelWidth;
    height = pixelHeight;
    ++version;
}

uint32_t Screen::Version() {
    return version;
}
