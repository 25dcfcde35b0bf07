#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/maths.h"
#include "tools/pack/art/canvas.h"
#include "tools/pack/art/card.h"
#include "tools/pack/art/outline.h"

// Colours that change evenly over a shape.
struct ArtFill {
    enum Way { Down, Right, Out };
    std::vector<Color> colours;
    Way way = Down;

    bool IsEmpty() const { return colours.empty(); }
    // `place` counts from 0 to 1 over the shape in both directions. Premultiplied.
    Vec4 At(Vec2 place) const;
};

// One layer of a picture: a shape or a ready picture (an emoji, say) with its place and effects.
// Lengths are layout units; a canvas has `scale` pixels for each.
struct ArtLayer {
    enum Kind { Box, Path, Picture };
    Kind kind = Box;
    ArtOutline outline;  // of a path, in a square of 100
    bool keepRatio = false;
    ArtCanvas picture;
    std::shared_ptr<const ArtDrawing> drawing;  // painted at the size needed, instead of `picture`
    std::optional<float> card;  // the drawing is cut out, with a paper outline of so many percent

    Vec2 min{0}, max{0};  // where it goes
    Vec4 radii{0};
    float turn = 0;
    bool mirror = false;
    ArtFill fill;
    ArtFill line;
    float width = 0;
    float soft = 0;
    float grow = 0;  // a shape's outline moves outwards: bolder type
    float alpha = 1;
    Color tint{1, 1, 1, 0};  // alpha says how strongly
    CardColours colours;     // of a picture
    Color shadow{0, 0, 0, 0};
    float shadowBlur = 0;
    Vec2 shadowOffset{0};
    bool clip = false;   // only where the layers below have painted
    bool erase = false;  // takes away what the layers below have painted

    // A drawing, painted as large as it fits.
    ArtCanvas PaintDrawing(Vec2 pixels) const;
    void DrawOn(ArtCanvas& canvas, float scale) const;

private:
    ArtCanvas DrawShape(int width, int height, float scale) const;
    ArtCanvas DrawPicture(int width, int height, float scale) const;
};
