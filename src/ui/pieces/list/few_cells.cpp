/*
 * Decides how much larger the cells of a short list are drawn, and writes their names below them.
 * Decide fixes the number of cells when a list begins, and Resized turns it into a scale for the
 * room there is. Later changes only rewrite the names, so the size holds even when cells are
 * added.
 */
#include "ui/pieces/list/few_cells.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/widget/label.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/list/free_places.h"

COMPONENT(FewCells)

namespace {

constexpr float WORTH_IT = 1.15f;  // less would only look like a mistake
constexpr float LEAST_IN_HALF = 1.25f;
constexpr float FOR_SEALS = 28;  // above the first line
constexpr float SEAL = 17;       // rises so far above its line, where cells are not drawn larger
constexpr float BETWEEN = 8;     // two names

}  // namespace

// Tries each number of cells in a line and keeps the largest scale. The room for names is taken
// off before dividing, as it does not grow with the cells. Four cells of 100 x 100 in 400 x 400
// with 50 below: two in a line give min(2, (200 - 50) / 100) = 1.5, the best. A count of 0 gives
// 0, which Resized takes as normal size.
float FewCells::ScaleFor(int count, Vec2 room, Vec2 cell, float below, float largest) {
    float best = 0;
    for (int inLine = 1; inLine <= count; ++inLine) {
        const int lines = (count + inLine - 1) / inLine;
        const float width = room.x / (static_cast<float>(inLine) * cell.x);
        const float height = (room.y / static_cast<float>(lines) - below) / cell.y;
        best = std::max(best, std::min({width, height, largest}));
    }
    const int columns = std::max(static_cast<int>(room.x / cell.x), 1);
    const int lines = (count + columns - 1) / columns;
    // Measured at normal size: ten such cells in 500 x 420 take two lines, 200 of 420, so with 56
    // below a best of 1 is raised to 1.25 and the list scrolls.
    const bool isHalfEmpty = count > 0 && static_cast<float>(lines) * cell.y <= room.y / 2;
    return isHalfEmpty ? std::max(best, LEAST_IN_HALF) : best;
}

CellGrid* FewCells::Cells() const {
    auto* cells = Owner().GetAbove<CellGrid>();
    return cells && cells->View() && dynamic_cast<Grid*>(cells->Layout()) ? cells : nullptr;
}

void FewCells::Created() {
    CellGrid* cells = Cells();
    if (!cells) return;
    cells->begins.Add({this, &FewCells::Decide});
    cells->changed.Add({this, [this] { isDecided_ ? WriteNames() : Decide(); }});
    cells->View()->TellSizeTo(*this);
}

void FewCells::Decide() {
    const CellGrid& cells = *Cells();
    const int count = static_cast<int>(cells.Count());
    isDecided_ = count > 0;  // it may be opened before it is filled
    // The first cell's name speaks for all of them.
    count_ = count <= most && !cells.NameOf(0).empty() ? count : 0;
    Resized();
    // Resized returns early when the scale stays the same, so the names are written here as well.
    WriteNames();
}

void FewCells::Resized() {
    CellGrid* cells = Cells();
    if (!cells) return;
    auto& grid = static_cast<Grid&>(*cells->Layout());
    const Vec2 room = cells->View()->ViewSize() - Vec2(0, FOR_SEALS);
    // Texts are larger on a narrow screen.
    const float names = below * _Tone->FontSize() / Label::SizeOf(Label::Type::Small);
    const float scale = ScaleFor(count_, room, grid.CellSize(), names, largest);
    const bool areLarge = scale >= WORTH_IT;
    // Past this point the list goes back to its start, which must not happen without a new scale.
    if (cells->Scale() == (areLarge ? scale : 1)) return;
    cells->Enlarge(areLarge ? scale : 1);
    // In the grid's own measure, which is drawn larger: 56 at a scale of 1.4 is 40.
    grid.SetRoomBelow(areLarge ? names / scale : 0);
    if (Owner().GetAbove<NoFreePlaces>())
        grid.SetFullLines(!areLarge);  // in the middle, with nothing beside them
    if (const Object* room = cells->View()->Owner().Find("RoomForSeals"))
        room->Get<Widget>()->SetHeight(SEAL * cells->Scale());
    WriteNames();
    cells->View()->ResetPosition();
}

void FewCells::WriteNames() {
    const CellGrid* cells = Cells();
    const float scale = cells->Scale();
    const float width = static_cast<const Grid&>(*cells->Layout()).CellSize().x * scale;
    for (int i = 0; i < static_cast<int>(cells->Count()); ++i) {
        Object* cell = cells->Cell(i);
        if (!cell) continue;
        Object* label = cell->Find("CellName");
        // Made only once a cell is enlarged, then found again by its name and hidden at normal
        // size. The template's object must be called CellName, or each call would add another.
        if (!label && scale > 1) label = &Object::Instantiate(*name, cell);
        if (!label) continue;
        label->SetActive(scale > 1);
        label->SetScale(Vec3(1 / scale, 1 / scale, 1));  // of the size that texts have everywhere
        label->Get<Label>()->SetColor(_Tone->GetColor());
        label->Get<Label>()->SetWidth(width - BETWEEN);
        label->Get<Label>()->SetText(cells->NameOf(i));
    }
}
