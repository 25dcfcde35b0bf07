#pragma once

#include "engine/layout/template.h"
#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class CellGrid;
class FreePlaces;
class Label;
class Widget;

// Decides for a CellGrid what becomes of the room that its cells leave, so that a short list looks at home in
// a large window, and tells the others:
//
// - A few cells are as large as all of them have room, and their names stand below them; cells that say no
//   name stay as they are. If half of the list would be empty, they are larger in any case, and the last ones
//   are scrolled to. That is decided when the list is opened, and holds until it is opened anew: nothing
//   jumps while things come and go.
// - Below cells that are never drawn larger stands a picture.
// - Free places (FreePlaces) fill the last line, and below large cells all that is in sight. On a picture
//   they would lie across it: freePlaces="false".
class RestOfList : public Component {
public:
    // How large so many cells are drawn, each with so much below it whatever its size.
    static float ScaleFor(int count, Vec2 room, Vec2 cell, float below, float largest);

    void Created() override;
    void Shown() override { Resized(); }
    void Resized() override;

private:
    void Decide();
    void DrawCells();
    void DrawPicture();
    void WriteNames();

    Ref<Widget> _Picture;
    float lowest = 0;  // as part of its width: lower, somebody's head would be cut off
    int most = 0;      // are drawn larger; with 0, or nothing to write their names with, none are
    float largest = 1.6f;
    float below = 56;      // what a name and the seal of the next line take, in pixels of the list
    TemplateRef cellName;  // a Label,
    Ref<Label> _Tone;      // in the colour of this one, which stands on the same ground
    bool freePlaces = true;

    Ref<CellGrid> cells_;
    Ref<FreePlaces> places_;
    bool isDecided_ = false;
    bool areNamed_ = false;
    int few_ = 0;  // that the list was opened with; 0: too many

    FIELDS(RestOfList, _Picture, most, largest, below, cellName, OPTIONAL(_Tone), freePlaces, lowest)
};
