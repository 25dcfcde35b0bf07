/*
 * Chooses the scale and the number of cells in a line that make a grid's cells largest within the
 * widget, each time either is resized.
 */
#include "ui/pieces/list/large_cells.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/list/scroll_view.h"

COMPONENT(LargeCells)

void LargeCells::Created() {
    if (auto* grid = Owner().GetBelow<Grid>(true)) grid->TellSizeTo(*this);
}

void LargeCells::Resized() {
    auto* grid = Owner().GetBelow<Grid>();
    const auto* widget = Owner().Get<Widget>();
    const int count = grid ? static_cast<int>(grid->Count()) : 0;
    if (!widget || count == 0) return;
    float best = 0;
    // Four cells of 100 x 100 in 400 x 200 reach a scale of 1 with four, three or two in a line;
    // the last of these, two, is kept.
    for (int inLine = count; inLine > 0; --inLine) {
        const int lines = (count + inLine - 1) / inLine;
        const Vec2 fits = widget->Size() / (Vec2(inLine, lines) * grid->CellSize());
        const float scale = std::min({fits.x, fits.y, largest});
        if (scale < best) continue;  // as few in a line as are as large
        best = scale;
        grid->SetPerLine(inLine);
    }
    if (best < least) {
        best = least;
        // Only the width counts now; lines that go beyond the height are scrolled to.
        grid->SetPerLine(static_cast<int>(widget->Width() / (grid->CellSize().x * least)));
    }
    if (grid->Owner().Scale().x == best) return;
    grid->Owner().SetScale(Vec3(best, best, 1));
    if (auto* view = grid->Owner().GetAbove<ScrollView>()) view->ResetPosition();
}
