#pragma once

#include "engine/toolkit/list/grid.h"

// Gives its children equal cells that fill the widget on its object, in as many columns as are wide enough.
// They are read downwards:
//     <Widget><add.SharedRoom narrowest="330"/><add.Edges left="10" right="10" top="8" bottom="8"/> ...
//     </Widget>
class SharedRoom : public ChildLayout {
public:
    Vec2 LargestCell() const override { return cell_; }
    void Shown() override { Reposition(); }
    void AfterFrame() override;

protected:
    Rect Place(const std::vector<Object*>& children) override;

private:
    float narrowest = 100;  // a column
    Vec2 room_{0}, cell_{0};

    FIELDS(SharedRoom, narrowest)
};
