#pragma once

#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Widget;

// A picture in what a list leaves free below its lines, so that a short one looks at home in a large window.
// In a CellGrid it finds out by itself how much that is; where things and creatures are drawn larger
// instead (FewCells), there is none.
class RestOfList : public Component {
public:
    // `room` is that of the whole list, `taken` how much of its height has something in it.
    void Fit(Vec2 room, float taken);

    void Created() override;
    void Shown() override { Resized(); }
    void Resized() override;

private:
    Ref<Widget> _Picture;

    FIELDS(RestOfList, _Picture)
};
