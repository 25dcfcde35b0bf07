/*
 * Widens the cells of a sideways list until a whole number fills the view, and springs to the
 * nearest cell edge whenever the list stops.
 */
#include "ui/pieces/list/whole_cells.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/object.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/list/scroll_view.h"
#include "ui/pieces/list/cell_grid.h"

COMPONENT(WholeCells)

void WholeCells::Created() {
    const auto* list = Owner().Get<CellGrid>();
    cells_ = list->Layout()->Owner().Get<Grid>();
    narrowest_ = cells_->CellSize().x;
    list->View()->stopped.Add({this, &WholeCells::Rest});
}

void WholeCells::Resized() {
    const float room = Owner().Get<CellGrid>()->View()->View().Size().x;
    // Counted from the layout's own width, since SetCellSize replaces the current one: 500 / 120
    // gives 4 cells of 125.
    const float count = std::max(std::floor(room / narrowest_), 1.0f);
    cells_->SetCellSize({room / count, cells_->CellSize().y});
}

void WholeCells::Rest() {
    constexpr float NEAR_ENOUGH = 1;  // pixels
    ScrollView& view = *Owner().Get<CellGrid>()->View();
    const float cell = cells_->CellSize().x, passed = view.View().min.x - view.ContentBounds().min.x;
    // After 270 with cells of 125 the nearest edge is 250, so way is -20.
    const float way = std::round(passed / cell) * cell - passed;
    if (std::abs(way) > NEAR_ENOUGH)
        view.SpringTo(view.ScrollPosition() - Vec3(way, 0, 0) * view.Owner().Scale());
}
