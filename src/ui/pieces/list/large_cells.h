#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/toolkit/widget/widget.h"

// A few cells, as large as the widget on this object has room for, in the lines that let them be largest:
//     <Widget><add.LargeCells largest="1.5"/><add.Edges .../> <Grid cellWidth="122" .../> </Widget>
class LargeCells : public Component {
public:
    void AfterFrame() override;

private:
    float largest = 1;     // beside the size that the grid says
    bool scrolls = false;  // sideways: all stay in one line, and none gets smaller than the grid says
    Vec2 room_{0};
    size_t count_ = 0;

    FIELDS(LargeCells, largest, scrolls)
};
