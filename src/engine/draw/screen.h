#pragma once

#include <cstdint>

#include "engine/draw/shapes.h"

// The size of the picture. The 2D screen is two units high with its centre at 0; layouts speak in pixels
// of a 720-high screen. Without a window it is 1280 x 720.
namespace Screen {

constexpr float LAYOUT_HEIGHT = 720;
constexpr float UNITS_PER_PIXEL = 2 / LAYOUT_HEIGHT;  // scale of the 2D screen's root object

int PixelWidth();
int PixelHeight();
float Aspect();  // width by height
// Width and height in layout pixels; the height is always 720.
Vec2 LayoutSize();
Rect World();  // the whole screen in units: height 2
// Real pixels for one layout pixel.
float PixelScale();
void SetSize(int pixelWidth, int pixelHeight);
// Grows with every change of size.
uint32_t Version();

}  // namespace Screen
