#pragma once

#include "engine/layout/template.h"
#include "engine/toolkit/list/grid.h"

class CellGrid;

// Behind the cells of a list that is scrolled downwards: places for further ones, as far as they are in
// sight. So a list with a few things is one with room for more, not one that lacks something. They take no
// room themselves. Its object stands where the cells' layout stands; CellGrid::hasFreePlaces switches it on.
class FreePlaces : public ChildLayout {
public:
    void Created() override;
    void Shown() override { Resized(); }
    void Resized() override;
    Vec2 LargestCell() const override { return free_.size; }

protected:
    Rect Place(const std::vector<Object*>& children) override;

private:
    struct Free {
        int taken = 0, count = 0;  // cells that are there, places behind them
        Vec2 size{0};
        Vec2 next{0};  // the middle of the first place
        bool operator==(const Free&) const = default;
    };
    Free InLines(Grid& grid, float height) const;
    Free BelowRows(const CellGrid& rows, float height) const;

    TemplateRef place;
    float gap = 14;    // between two cells
    float above = 15;  // free above the first line
    Free free_;

    FIELDS(FreePlaces, place, gap, above)
};
