#pragma once

#include "engine/layout/template.h"
#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class CellGrid;
class Label;

// Where a list has only a few cells, they are as large as all of them have room, and their names stand below
// them; cells that say no name stay as they are. If half of the list would be empty, they are larger in any
// case, and the last ones are scrolled to. That is decided when the list is opened, and holds until it is
// opened anew: nothing jumps while things come and go.
class FewCells : public Component {
public:
    // How large so many cells are drawn, each with so much below it whatever its size.
    static float ScaleFor(int count, Vec2 room, Vec2 cell, float below, float largest);

    void Created() override;
    void Shown() override { Resized(); }
    void Resized() override;

private:
    void Decide();
    void WriteNames();
    CellGrid* Cells() const;

    int most = 10;
    float largest = 1.6f;
    float below = 56;  // what a name and the seal of the next line take, in pixels of the list
    TemplateRef name;  // a Label,
    Ref<Label> _Tone;  // in the colour of this one, which stands on the same ground
    int count_ = 0;    // that the list was opened with; 0: too many
    bool isDecided_ = false;

    FIELDS(FewCells, most, largest, below, name, _Tone)
};
