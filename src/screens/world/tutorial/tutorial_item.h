#pragma once

#include <vector>

#include "screens/world/tutorial/capture_data.h"
#include "ui/pieces/list/cell_grid.h"

class CardCell;

// The cell of a creature that was captured on the first evening.
class TutorialItem : public Component, public GridCell {
public:
    static void Fill(CellGrid& grid, const std::vector<CaptureData>& creatures);
    // On any cell, for one that is only shown.
    static void Show(CardCell& cell, const JsonData::TutoPetData& pet);

    void Init(const CaptureData& data);
    void Empty() override {}
};
