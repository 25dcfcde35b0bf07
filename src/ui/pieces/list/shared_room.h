#pragma once

#include "engine/toolkit/list/grid.h"

// Gives its children equal cells that fill the widget on its object, in as few columns as leave lines
// high enough. They are read downwards:
//     <Widget><add.SharedRoom lowest="26"/><add.Edges left="10" right="10" top="8" bottom="8"/> ...
//     </Widget>
class SharedRoom : public ChildLayout {
public:
    Vec2 LargestCell() const override { return cell_; }
    void Shown() override { Reposition(); }
    void Resized() override { Reposition(); }

protected:
    Rect Place(const std::vector<Object*>& children) override;

private:
    float lowest = 26;  // a line
    Vec2 cell_{0};

    FIELDS(SharedRoom, lowest)
};
