/*
 * Raises the lower edge of the panel's list by the strip's height while the strip is shown, and
 * lowers it again afterwards.
 */
#include "ui/pieces/list/list_footer.h"

#include "engine/scene/object.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/widget/edges.h"
#include "engine/toolkit/widget/widget.h"
#include "ui/pieces/list/cell_grid.h"

COMPONENT(ListFooter)

void ListFooter::MakeRoom(bool isShown) {
    const Object* panel = Owner().Parent();
    const auto* list = panel ? panel->GetBelow<CellGrid>(true) : nullptr;
    auto* edges = list ? list->Owner().Get<Edges>() : nullptr;
    ScrollView* view = list ? list->View() : nullptr;
    // The exchange stands last, so the state changes only where a list can be moved, and no height
    // is added twice.
    if (!edges || !edges->Bottom() || !view || std::exchange(isShown_, isShown) == isShown) return;
    const Vec3 place = view->ScrollPosition();
    view->ResetPosition();
    // Kept as a distance from the start, because the start itself moves with the edge.
    const Vec3 way = place - view->ScrollPosition();
    const float height = Owner().Get<Widget>()->Height();
    edges->SetBottom(*edges->Bottom() + (isShown ? height : -height));
    view->ResetPosition();
    view->SetScrollPosition(view->ScrollPosition() + way);
    if (!isShown) view->RestrictWithinBounds();
}
