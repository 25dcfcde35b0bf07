#pragma once

#include "engine/toolkit/list/grid.h"

namespace StageUI {

// The cards of a page side by side, as high as the window. Up to three share its whole width; when one of
// them opens, it becomes narrow, the others leave to the right and the stages take their place. More than
// three stand in a row that can be dragged.
class ChapterRow : public Table {
public:
    static constexpr size_t FEW = 3;

    // A screen of another shape has other room.
    void Resized() override { Reposition(); }

protected:
    Rect Place(const std::vector<Object*>& children) override;

private:
    Vec2 Room() const;
    Rect Share(const std::vector<Object*>& cards, Vec2 room) const;

    FIELDS_OF(ChapterRow, Table)
};

}  // namespace StageUI
