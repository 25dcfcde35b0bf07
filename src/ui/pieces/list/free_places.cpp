#include "ui/pieces/list/free_places.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/object.h"
#include "engine/toolkit/list/scroll_view.h"
#include "ui/pieces/list/cell_grid.h"

COMPONENT(FreePlaces)

namespace {

// How many of that height begin in the room. What shows less than its upper edge is left out.
int Beginning(float room, float height) {
    constexpr float EDGE = 24;
    return std::max(static_cast<int>(std::ceil((room - EDGE) / height)), 0);
}

}  // namespace

void FreePlaces::Created() {
    const auto* cells = Owner().GetAbove<CellGrid>();
    if (cells && cells->Layout()) cells->Layout()->TellSizeTo(*this);
}

void FreePlaces::Resized() {
    const auto* cells = Owner().GetAbove<CellGrid>();
    const ScrollView* view = cells ? cells->View() : nullptr;
    Free free;
    if (view && view->CanMoveVertically() && cells->HasFreePlaces() && cells->Count() > 0) {
        const float height = view->ViewSize().y;
        auto* grid = dynamic_cast<Grid*>(cells->Layout());
        free = grid ? InLines(*grid, height) : BelowRows(*cells, height);
    }
    if (free == free_) return;
    free_ = free;
    const std::vector<Object*> places = Owner().Children();
    for (size_t i = 0; i < places.size(); ++i) places[i]->SetActive(static_cast<int>(i) < free.count);
    for (int i = static_cast<int>(places.size()); i < free.count; ++i) Object::Instantiate(*place, &Owner());
    Reposition();
}

// The line that is not full is filled, and further ones follow.
FreePlaces::Free FreePlaces::InLines(Grid& grid, float height) const {
    const int taken = static_cast<int>(grid.Count()), perLine = grid.PerLine();
    if (taken == 0 || perLine == 0) return {};
    const int lines = std::max((taken + perLine - 1) / perLine, Beginning(height - above, grid.CellSize().y));
    return {taken, lines * perLine - taken, grid.CellSize() - gap, grid.PlaceOf(taken)};
}

FreePlaces::Free FreePlaces::BelowRows(const CellGrid& rows, float height) const {
    const Rect& taken = rows.Layout()->Bounds();
    const Object* first = rows.Cell(0);
    const auto* row = first ? first->Get<Widget>() : nullptr;
    if (!row) return {};
    const Vec2 size = row->Size();
    return {static_cast<int>(rows.Count()),
            Beginning(height - taken.Size().y - gap, size.y + gap),
            size,
            {taken.Centre().x, taken.min.y - gap - size.y / 2}};
}

Rect FreePlaces::Place(const std::vector<Object*>& children) {
    const auto* cells = Owner().GetAbove<CellGrid>();
    auto* grid = cells ? dynamic_cast<Grid*>(cells->Layout()) : nullptr;
    if (grid && grid->PerLine() == 0) return {};  // it is one line now, without free places
    for (size_t i = 0; i < children.size(); ++i) {
        const int index = static_cast<int>(i);
        const Vec2 below(0, static_cast<float>(index) * (free_.size.y + gap));
        children[i]->Get<Widget>()->SetSize(free_.size);
        children[i]->SetPosition({grid ? grid->PlaceOf(free_.taken + index) : free_.next - below, 0});
    }
    return {};
}
