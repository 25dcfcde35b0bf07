#pragma once

#include "engine/scene/component.h"
#include "engine/toolkit/widget/pivot.h"

// Keeps its object on an edge or corner of the screen, however wide that is. What shall stay there is
// laid out below it, relative to that point, and can be moved freely:
//     <Anchor side="TopRight"> <Sprite x="-40" y="-40" .../> </Anchor>
class Anchor : public Component {
public:
    void SetSide(Pivot side);
    void Created() override;
    void Shown() override;
    // Places the object now; happens by itself whenever the screen changes its size.
    void Settle();

private:
    Pivot side = Pivot::Center;

public:
    FIELDS(Anchor, side)
};

// Keeps the widget, panel or touch area on its object as wide or high as the screen, plus a given number
// of pixels:
//     <Sprite sprite="bar" height="60"> <add.Stretch extraWidth="-40"/> </Sprite>
class Stretch : public Component {
public:
    void Created() override;
    void Shown() override;
    void Settle();

private:
    bool wide = true;
    bool high = false;
    float extraWidth = 0;
    float extraHeight = 0;

public:
    FIELDS(Stretch, wide, high, extraWidth, extraHeight)
};
