/*
 * Puts empty places behind the last cells so that their line is full. BehindCells works out how
 * many and where, Resized keeps that many children active, and Place sets them on the positions
 * the grid would give to its next cells. Nothing is laid out again while the result stays equal.
 */
#include "ui/pieces/list/free_places.h"

#include <algorithm>
#include <utility>

#include "engine/scene/object.h"
#include "engine/toolkit/list/scroll_view.h"
#include "ui/pieces/list/cell_grid.h"

COMPONENT(FreePlaces)

void FreePlaces::Created() {
    if (Grid* cells = Cells()) cells->TellSizeTo(*this);
}

void FreePlaces::Fill(Lines lines) {
    // A hidden object only remembers the new value, as Shown calls Resized anyway.
    if (std::exchange(lines_, lines) != lines && Owner().IsShown()) Resized();
}

Grid* FreePlaces::Cells() const {
    const auto* cells = Owner().GetAbove<CellGrid>();
    return cells ? dynamic_cast<Grid*>(cells->Layout()) : nullptr;
}

void FreePlaces::Resized() {
    // The scale is no part of Free, so it has to be set before the comparison can end this.
    if (const Grid* grid = Cells()) Owner().SetScale(grid->Owner().Scale());
    const Free free = BehindCells();
    if (free == free_) return;
    free_ = free;
    const std::vector<Object*> places = Owner().Children();
    for (size_t i = 0; i < places.size(); ++i) places[i]->SetActive(static_cast<int>(i) < free.count);
    for (int i = static_cast<int>(places.size()); i < free.count; ++i) Object::Instantiate(*place, &Owner());
    Reposition();
}

FreePlaces::Free FreePlaces::BehindCells() const {
    Grid* grid = Cells();
    const auto* cells = Owner().GetAbove<CellGrid>();
    // An empty Free has a count of 0, which hides the places made earlier.
    if (!grid || !cells->View() || !cells->View()->CanMoveVertically() || cells->IsCentred()) return {};
    const int taken = static_cast<int>(grid->Count()), perLine = grid->PerLine();
    if (lines_ == Lines::None || perLine == 0 || taken == 0) return {};
    if (taken < perLine && lines_ == Lines::Last) return {};  // a single line ends where it ends
    int lines = (taken + perLine - 1) / perLine;
    // Seven cells, three in a line, need three lines and leave 9 - 7 = 2 places; where five whole
    // lines are in sight, it is 15 - 7 = 8.
    if (lines_ == Lines::InSight)
        lines = std::max(lines,
                         static_cast<int>(cells->View()->ViewSize().y / (grid->Step().y * cells->Scale())));
    const int count = lines * perLine - taken;
    if (count == 0) return {};
    return {taken, count, grid->CellSize() - gap, grid->PlaceOf(taken)};
}

Rect FreePlaces::Place(const std::vector<Object*>& children) {
    Grid* grid = Cells();
    if (!grid || grid->PerLine() == 0) return {};  // it is one line now, without free places
    for (size_t i = 0; i < children.size(); ++i) {
        children[i]->Get<Widget>()->SetSize(free_.size);
        children[i]->SetPosition({grid->PlaceOf(free_.taken + static_cast<int>(i)), 0});
    }
    return {};
}
