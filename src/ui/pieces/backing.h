#pragma once

#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

// Keeps the widget on its object as large as the label above it, plus some room on all sides: the ground
// that a line of any length is written on. Lay it out with depth="-1", so that it lies behind the text.
class Backing : public Component {
public:
    void Shown() override { Resized(); }
    void Resized() override;
    // It gets no lower than that.
    void SetLowest(float height);
    // How far the one of a label reaches beyond its text.
    static Vec2 Around(const Component& label);

private:
    float roomX = 16;
    float roomY = 8;
    float least = 0;     // its width at least
    float lowest = 0;    // its height at least
    float height = 0;    // if it does not follow the text's
    bool tight = false;  // as wide as the longest line, not as the room that lines are broken for

    FIELDS(Backing, roomX, roomY, least, lowest, height, tight)
};
