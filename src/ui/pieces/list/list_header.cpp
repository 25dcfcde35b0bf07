/*
 * Moves the upper edge of the panel's list down while its object is shown, and scrolls the list to
 * its start each time.
 */
#include "ui/pieces/list/list_header.h"

#include "engine/scene/object.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/widget/edges.h"
#include "ui/pieces/list/cell_grid.h"

COMPONENT(ListHeader)

void ListHeader::MakeRoom(bool isShown) {
    const Object* panel = Owner().Parent();
    const auto* list = panel ? panel->GetBelow<CellGrid>(true) : nullptr;
    auto* edges = list ? list->Owner().GetAbove<Edges>() : nullptr;
    // Tested last: being shown twice adds the height once.
    if (!edges || !edges->Top() || std::exchange(isShown_, isShown) == isShown) return;
    edges->SetTop(*edges->Top() + (isShown ? height : -height));
    if (list->View()) list->View()->ResetPosition();
}
