#pragma once

#include "engine/scene/component.h"
#include "engine/toolkit/widget/pivot.h"

// Keeps its object on an edge or corner of the screen, however wide that is. What shall stay there is
// laid out below it, relative to that point, and can be moved freely:
//     <Anchor side="TopRight"> <Sprite x="-40" y="-40" .../> </Anchor>
class Anchor : public Component {
public:
    void Created() override { Settle(); }
    void Shown() override { Settle(); }
    // Places the object now; happens by itself whenever the screen changes its size.
    void Settle();

private:
    Pivot side = Pivot::Center;

public:
    FIELDS(Anchor, side)
};

// Keeps the widget or panel on its object as wide or high as the screen, plus a given number of pixels:
//     <Sprite sprite="bar" height="60"> <add.Stretch extraWidth="-40"/> </Sprite>
// A picture that `keepsShape` covers the screen instead and is cut where it does not fit.
class Stretch : public Component {
public:
    void Created() override { Settle(); }
    void Shown() override { Settle(); }
    void Settle();

private:
    bool wide = true;
    bool high = false;
    float extraWidth = 0;
    float extraHeight = 0;
    bool keepsShape = false;

public:
    FIELDS(Stretch, wide, high, extraWidth, extraHeight, keepsShape)
};

// For what was laid out for a screen `width` pixels wide: on a narrower one it gets smaller until all of it
// is in sight. In a Room, which is smaller there already, it stands out as large as fits.
class Fit final : public Component {
public:
    void Created() override { Settle(); }
    void Shown() override { Settle(); }
    void Settle();
    float Scale() const { return scale_; }

private:
    float width = 1280;
    float scale_ = 1;

public:
    FIELDS(Fit, width)
};
