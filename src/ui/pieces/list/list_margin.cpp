/*
 * Moves the edges of the panel's list by fixed amounts while its object is shown, and back when it
 * is hidden.
 */
#include "ui/pieces/list/list_margin.h"

#include "engine/scene/object.h"
#include "engine/toolkit/widget/edges.h"
#include "ui/pieces/list/cell_grid.h"

COMPONENT(ListMargin)

void ListMargin::MakeRoom(bool isShown) {
    const Object* panel = Owner().Parent();
    const auto* list = panel ? panel->GetBelow<CellGrid>(true) : nullptr;
    auto* edges = list ? list->Owner().GetAbove<Edges>() : nullptr;
    if (!edges || std::exchange(isShown_, isShown) == isShown) return;
    const float sign = isShown ? 1 : -1;
    // An edge that is not set stays so.
    if (edges->Top()) edges->SetTop(*edges->Top() + sign * top);
    if (edges->Bottom()) edges->SetBottom(*edges->Bottom() + sign * bottom);
}
