#pragma once

#include <string>
#include <vector>

#include "engine/record/fields.h"

// One sprite of an atlas: its rectangle on one of the pages and its nine-slice border, all in pixels from
// the page's upper left corner. A border of 0 on all sides: the sprite is stretched as a whole. The
// outermost `outside` pixels (shadow, glow) are painted around the widget and do not count to its size. What
// is drawn ends `below` pixels above the lower edge of that size.
struct AtlasSprite {
    std::string name;
    int x = 0, y = 0, width = 0, height = 0;
    int left = 0, top = 0, right = 0, bottom = 0;
    int outside = 0;
    int below = 0;
    bool repeat = false;  // stands side by side where it would be stretched to a greater width
    int page = 0;
    FIELDS(AtlasSprite, name, x, y, width, height, left, top, right, bottom, outside, below, repeat, page)
};

// What stands beside the pages of an atlas. `scale` says how many pixels make one layout unit: a sprite of
// 96 pixels in an atlas of scale 2 is 48 units wide, and its border shrinks alike.
struct AtlasSheet {
    float scale = 1;
    std::vector<AtlasSprite> sprites;
    FIELDS(AtlasSheet, scale, sprites)
};
