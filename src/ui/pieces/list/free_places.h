#pragma once

#include "engine/layout/template.h"
#include "engine/toolkit/list/grid.h"

class CellGrid;

// Behind the last cells of a list that is scrolled downwards: places that fill their line, so that it ends
// where the others do. They take no room themselves. Its object stands where the grid of the cells stands.
class FreePlaces : public ChildLayout {
public:
    // What they fill, as RestOfList says.
    enum class Lines { None, Last, InSight };
    void Fill(Lines lines);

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
    Free BehindCells() const;
    Grid* Cells() const;

    TemplateRef place;
    float gap = 14;  // between two cells
    Lines lines_ = Lines::Last;
    Free free_;

    FIELDS(FreePlaces, place, gap)
};
