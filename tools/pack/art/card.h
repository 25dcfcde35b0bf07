#pragma once

#include "tools/pack/art/drawing.h"

// How a drawing is changed before it is cut out.
struct CardColours {
    float hue = 0;  // degrees
    float saturation = 1;
    float light = 1;
};
void Recolour(ArtCanvas& canvas, const CardColours& colours);

// A drawing as if cut from paper, as large as it fits: one cream outline, `line` percent of its height,
// with narrow notches and small holes filled, and the card's edge below it. Loose specks are left out. With a
// line of 0 only the specks go.
ArtCanvas CutOut(const ArtDrawing& drawing, float line, const CardColours& colours, int width, int height);
