#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/toolkit/widget/widget.h"

// A few cells, as large as the widget on this object has room for, in the lines that let them be largest:
//     <Widget><add.LargeCells largest="1.5"/><add.Edges .../> <Grid cellWidth="122" .../> </Widget>
class LargeCells : public Component {
public:
    void Created() override;
    void Shown() override { Resized(); }
    void Resized() override;

private:
    float largest = 1;  // beside the size that the grid says
    float least = 0;    // where not all have room at that size, they scroll

    FIELDS(LargeCells, largest, least)
};
