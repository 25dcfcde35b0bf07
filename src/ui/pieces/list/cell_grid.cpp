/*
 * Fills a grid from a template and keeps its cells for the next filling instead of destroying
 * them. Screens either hand over a count and a writer, or call Clear and then Add for each entry.
 * The first count_ places belong to the present list, those up to used_ still stand from an
 * earlier one, and Tidy puts these away. Writing does that at once; after Clear and Add it waits
 * for AfterFrame, which also fits the columns and starts the appearing.
 */
#include "ui/pieces/list/cell_grid.h"

#include <algorithm>

#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/tween/tween.h"
#include "ui/pieces/list/list_state.h"
#include "ui/pieces/list/reading_order.h"

COMPONENT(CellGrid)

namespace {
// How a list fills, in seconds.
constexpr float LINES_APART = 0.04f, CELLS_APART = 0.015f;
constexpr float FADE_SECONDS = 0.06f, APPEAR_SECONDS = 0.1f;
constexpr float ALL_SECONDS = 0.25f;
constexpr float SMALL = 0.7f;

// Several components of one object can be grid cells; each of them is told.
void TellCells(const Object& object, void (GridCell::*what)()) {
    for (const auto& component : object.Components())
        if (auto* cell = dynamic_cast<GridCell*>(component.get())) (cell->*what)();
}
}  // namespace

void CellGrid::Created() {
    if (!_Grid) _Grid = Owner().GetBelow<ChildLayout>(true);
    if (auto* grid = dynamic_cast<Grid*>(_Grid.get()); grid && centred) grid->SetFullLines(false);
    if (!_View && _Grid) _View = _Grid->Owner().GetAbove<ScrollView>();
    if (_View && centred) _View->SetCentresFew(true);
    if (_RoomForSeals) seals_ = _RoomForSeals->Height();
}

void CellGrid::Fill(size_t count, Callback<void(Object&, int)> write) {
    write_ = std::move(write);
    Write(count);
    ShowFromStart();
}

// The old cells stay in sight until the next Tidy, so that Add can take them over without hiding
// them in between. With 10 cells, a Clear and 7 calls of Add, only the last 3 are emptied.
void CellGrid::Clear() {
    count_ = 0;
    isNew_ = true;
}

void CellGrid::Tidy() {
    // Reset before the listeners are called, so that a change they make is noticed the next time.
    // Many calls of Add in one frame tell them just once.
    if (std::exchange(isNew_, false)) {
        if (_State) ShowState();
        changed();
    }
    if (count_ >= used_) return;
    for (size_t i = count_; i < used_; ++i) {
        if (!places_[i].top || !places_[i].cell) continue;
        TellCells(*places_[i].cell, &GridCell::Empty);
        places_[i].top->SetActive(false);
    }
    used_ = count_;
    _Grid->Reposition();
}

void CellGrid::ShowState() const {
    const auto end = places_.begin() + static_cast<std::ptrdiff_t>(count_);
    // A filter hides cells by switching them off, so a list that has entries but no active cell is
    // told apart from an empty one.
    auto isShown = [](const Place& place) { return place.top && place.top->ActiveSelf(); };
    if (count_ == 0)
        _State->ShowEmpty(empty);
    else if (isFiltered_ && std::none_of(places_.begin(), end, isShown))
        _State->ShowFiltered();
    else
        _State->Hide();
}

void CellGrid::SetFiltered(bool isFiltered) {
    isFiltered_ = isFiltered;
    isNew_ = true;
}

void CellGrid::ShowFromStart() {
    Tidy();
    begins();
    if (_View) _View->ResetPosition();
    // Only noted here; AfterFrame starts it, so cells switched off before then are left out.
    appears_ = !atOnce;
}

Object* CellGrid::Add() {
    if (!_Grid || !cell) return nullptr;
    const Place& place = count_ < places_.size() ? places_[count_] : Make(count_);
    // This cell still shows an entry of the earlier list and was not emptied since, so its marks
    // must go.
    if (count_ < used_ && place.cell) TellCells(*place.cell, &GridCell::Reuse);
    used_ = std::max(used_, ++count_);
    isNew_ = true;
    if (place.top) place.top->SetActive(true);
    _Grid->Reposition();
    return place.cell.get();
}

void CellGrid::AfterFrame() {
    Tidy();
    FitColumns();
    if (std::exchange(appears_, false)) Appear();
}

// Leaves the list where it was scrolled to, unlike Fill, and writes with the function that the
// last Fill was given.
void CellGrid::Refresh(size_t count) {
    Write(count);
    if (_View) _View->RestrictWithinBounds(false);
}

void CellGrid::ShowLoading() {
    // Must come first: its Tidy shows the state of an empty list, which the loading state then
    // replaces.
    Write(0);
    if (_State) _State->ShowLoading();
}

void CellGrid::ShowLocked(const std::string& reason) {
    Write(0);
    if (_State) _State->ShowLocked(reason);
}

// Cells left over from a longer list are not handed out, even while they still stand.
Object* CellGrid::Cell(int index) const {
    return index >= 0 && static_cast<size_t>(index) < count_ ? places_[static_cast<size_t>(index)].cell.get()
                                                             : nullptr;
}

std::string CellGrid::NameOf(int index) const {
    const Object* cell = Cell(index);
    if (!cell) return {};
    for (const auto& component : cell->Components())
        if (const auto* named = dynamic_cast<const GridCell*>(component.get()))
            if (std::string name = named->Name(); !name.empty()) return name;
    return {};
}

// The index must be the present number of places, since the new one is appended. The reference
// holds only until the next call, which may move the places in memory; the click therefore keeps
// the number instead.
CellGrid::Place& CellGrid::Make(size_t index) {
    Object* grid = &_Grid->Owner();
    Object& top = Object::Instantiate(wrapper ? *wrapper : *cell, grid);
    Object* stand = &top;
    if (wrapper) {
        Object* around = inside.empty() ? &top : top.Find(inside);
        stand = &Object::Instantiate(*cell, around ? around : &top);
    }
    top.SetName(std::to_string(index));
    const int place = static_cast<int>(index);
    TouchArea::On(*stand).click.Add({this, [this, place](Object&) { chosen(place); }});
    made(*stand);
    // The scale is remembered as laid out, for Appear to return to.
    return places_.emplace_back(&top, stand, top.Scale());
}

void CellGrid::Write(size_t count) {
    if (!_Grid || !cell) return;
    count_ = count;
    for (size_t i = 0; i < count; ++i) {
        Place& place = i < places_.size() ? places_[i] : Make(i);
        if (!place.top || !place.cell) continue;
        place.top->SetActive(true);
        write_(*place.cell, static_cast<int>(i));
    }
    // Tidy only lowers this mark, so a longer list has to raise it here. After 10 cells a list of
    // 7 leaves it at 10, and Tidy then empties places 7 to 9.
    used_ = std::max(used_, count);
    isNew_ = true;
    Tidy();
    // Before the grid is arranged, so that the cells are placed with the right number of columns.
    FitColumns();
    _Grid->Reposition();
}

// All cells in sight as they stand there, line by line; none begins before the one before it.
void CellGrid::Appear() {
    if (!_Grid) return;
    // The order and the lines below are read from the cells' positions, so these must be final.
    _Grid->Settle();
    std::vector<Place> places;
    for (size_t i = 0; i < count_; ++i)
        if (places_[i].top && places_[i].top->ActiveSelf() && IsInSight(*places_[i].top))
            places.push_back(places_[i]);
    if (places.empty()) return;
    std::ranges::sort(places, {}, [](const Place& place) { return ReadingOrder(*place.top); });

    std::vector<float> begins;
    float line = 0, inLine = 0, y = places.front().top->Position().y;
    for (const Place& place : places) {
        if (std::exchange(y, place.top->Position().y) != place.top->Position().y)
            line += LINES_APART, inLine = 0;
        // A long line can outlast the start of the next: the fifth cell begins at 0.06, so the
        // next line, due at 0.04, waits until 0.06.
        begins.push_back(std::max(line + inLine, begins.empty() ? 0 : begins.back()));
        inLine += CELLS_APART;
    }
    // Shortens the waits so that the last cell is done after ALL_SECONDS: a last start at 0.3 is
    // halved to 0.15, and 0.1 for growing follows. Short lists are not slowed down, and the lower
    // bound avoids a division by zero for a single cell.
    const float haste = std::min(1.0f, (ALL_SECONDS - APPEAR_SECONDS) / std::max(begins.back(), CELLS_APART));
    for (size_t i = 0; i < places.size(); ++i) Appear(places[i], begins[i] * haste);
}

void CellGrid::Appear(const Place& place, float after) {
    Object& top = *place.top;
    // A list filled again while it still appears would otherwise have two tweens on one cell. The
    // target is the remembered scale, as the present one may be halfway.
    StopTweens(top);
    top.SetScale(place.scale * SMALL);
    Tween(top).Wait(after).ScaleTo(place.scale, APPEAR_SECONDS).Ease(Ease::OutBack).Unscaled();
    auto* widget = top.Get<Widget>();
    if (!widget) return;
    widget->SetAlpha(0);
    Tween(top)
        .Wait(after)
        .Value(0, 1, FADE_SECONDS,
               [widget = Ref<Widget>(widget)](float alpha) {
                   if (widget) widget->SetAlpha(alpha);
               })
        .Unscaled();
}

bool CellGrid::IsInSight(const Object& cell) const {
    if (!_View) return true;
    // Half a cell in world units; the matrix diagonal gives the scale as long as nothing is
    // turned.
    const Vec2 reach = _Grid->LargestCell() / 2.0f * Vec2(cell.WorldMatrix()[0].x, cell.WorldMatrix()[1].y);
    const Rect around{Vec2(cell.WorldPosition()) - reach, Vec2(cell.WorldPosition()) + reach};
    return !around.Within(_View->WorldView()).IsEmpty();
}

void CellGrid::Enlarge(float scale) {
    if (std::exchange(scale_, scale) == scale) return;
    _Grid->Owner().SetScale(Vec3(scale, scale, 1));
    // Reckoned from the height at creation, so that repeated calls do not add up.
    if (_RoomForSeals) _RoomForSeals->SetHeight(seals_ * scale);
    FitColumns();
}

// A grid that says nothing about its columns has as many as there is room for.
void CellGrid::FitColumns() {
    auto* grid = dynamic_cast<Grid*>(_Grid.get());
    if (!grid || !_View) return;
    if (!_View->CanMoveVertically()) {
        width_ = 0;
        return;
    }
    constexpr float NEARLY = 0.01f;  // a column
    // In the grid's own units: a view 600 wide has room for 400 at a scale of 1.5.
    const float width = _View->ViewSize().x / scale_;
    if (width == width_) return;
    // Columns that are set before any were reckoned here come from elsewhere and are kept.
    if (width_ == 0 && grid->PerLine() > 0) return;
    width_ = width;
    // The small addition forgives rounding: 399.5 over cells of 100 still gives 4 columns. At
    // least one is left in a narrow view.
    const int columns = std::max(static_cast<int>(width / grid->CellSize().x + NEARLY), 1);
    // Two pages need an even number, so 5 columns become 4.
    grid->SetPerLine(twoPages && columns > 1 ? columns / 2 * 2 : columns);
}
