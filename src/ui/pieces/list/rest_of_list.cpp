/*
 * Works out one scale for the cells of a grid and makes names, free places and a picture follow
 * from it. Created finds the neighbours and listens to the grid; Decide then fixes few_ and
 * areNamed_ for as long as the list is open. Every later change of size runs through Resized with
 * those same values, so the scale follows the window and not the number of cells. DrawCells works
 * only when there is something to write names with, while DrawPicture runs in either case.
 */
#include "ui/pieces/list/rest_of_list.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/widget/label.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/list/free_places.h"

COMPONENT(RestOfList)

float RestOfList::ScaleFor(int count, Vec2 room, Vec2 cell, float below, float largest) {
    constexpr float LEAST_IN_HALF = 1.25f;
    float best = 0;
    // Tries every number of cells in a line and keeps the best. 5 cells of 100x100 in a room of
    // 400x300 with 20 below: 3 in a line make 2 lines, the width allows 1.33 and the height (150 -
    // 20) / 100 = 1.3, so 1.3 wins. Without cells the result is 0, which DrawCells takes as
    // unscaled.
    for (int inLine = 1; inLine <= count; ++inLine) {
        const int lines = (count + inLine - 1) / inLine;
        const float width = room.x / (static_cast<float>(inLine) * cell.x);
        const float height = (room.y / static_cast<float>(lines) - below) / cell.y;
        best = std::max(best, std::min({width, height, largest}));
    }
    const int columns = std::max(static_cast<int>(room.x / cell.x), 1);
    const int lines = (count + columns - 1) / columns;
    // Measured with cells at their plain size and no names below them. The raised scale may need
    // more height than there is.
    const bool isHalfEmpty = count > 0 && static_cast<float>(lines) * cell.y <= room.y / 2;
    return isHalfEmpty ? std::max(best, LEAST_IN_HALF) : best;
}

void RestOfList::Created() {
    cells_ = Owner().GetAbove<CellGrid>();
    if (!cells_ || !cells_->View() || !cells_->Layout()) return;
    cells_->Layout()->TellSizeTo(*this);
    places_ = cells_->View()->Owner().GetBelow<FreePlaces>(true);
    if (places_ && !freePlaces) places_->Fill(FreePlaces::Lines::None);
    // DrawCells and WriteNames use _Tone and cellName unchecked; a most of 0 keeps both from
    // running.
    if (!_Tone || !cellName) most = 0;  // nothing to write names with
    if (most == 0) return;
    cells_->begins.Add({this, &RestOfList::Decide});
    cells_->changed.Add({this, [this] { isDecided_ ? WriteNames() : Decide(); }});
    cells_->View()->TellSizeTo(*this);
}

void RestOfList::Decide() {
    const int count = static_cast<int>(cells_->Count());
    isDecided_ = count > 0;  // it may be opened before it is filled
    areNamed_ = !cells_->NameOf(0).empty();
    few_ = areNamed_ && count <= most ? count : 0;
    Resized();
    // DrawCells writes names only when the scale changes; a list filled anew at the same scale
    // gets them here.
    WriteNames();
}

void RestOfList::Resized() {
    if (!cells_ || !cells_->View()) return;
    if (most > 0) DrawCells();
    DrawPicture();
}

void RestOfList::DrawCells() {
    constexpr float WORTH_IT = 1.15f;  // less would only look like a mistake
    auto* grid = dynamic_cast<Grid*>(cells_->Layout());
    if (!grid) return;
    // Room for the seals is taken at the largest scale, so that it does not depend on the scale
    // still being sought.
    const Vec2 room = cells_->View()->ViewSize() - Vec2(0, largest * cells_->RoomForSeals());
    // Texts are larger on a narrow screen.
    const float names = below * _Tone->FontSize() / Label::SizeOf(Label::Type::Small);
    const float fitting = ScaleFor(few_, room, grid->CellSize(), names, largest);
    const bool areLarge = fitting >= WORTH_IT;
    const float scale = areLarge ? fitting : 1;
    // An unchanged scale must end here, or every Resized would throw the list back to its start.
    if (cells_->Scale() == scale) return;
    cells_->Enlarge(scale);
    // The grid counts in sizes before scaling: 56 pixels at a scale of 1.4 are 40.
    grid->SetRoomBelow(areLarge ? names / scale : 0);
    if (freePlaces && places_) places_->Fill(areLarge ? FreePlaces::Lines::InSight : FreePlaces::Lines::Last);
    if (!freePlaces) grid->SetFullLines(!areLarge);  // in the middle, with nothing beside them
    WriteNames();
    cells_->View()->ResetPosition();
}

void RestOfList::WriteNames() {
    constexpr float BETWEEN = 8;  // two names
    const auto* grid = dynamic_cast<const Grid*>(cells_->Layout());
    if (!grid) return;
    const float scale = cells_->Scale(), width = grid->CellSize().x * scale;
    for (int i = 0; i < static_cast<int>(cells_->Count()); ++i) {
        Object* cell = cells_->Cell(i);
        if (!cell) continue;
        Object* label = cell->Find("CellName");
        // Labels are made only once cells are large; after that they are found by name and
        // switched on or off.
        if (!label && scale > 1) label = &Object::Instantiate(*cellName, cell);
        if (!label) continue;
        label->SetActive(scale > 1);
        label->SetScale(Vec3(1 / scale, 1 / scale, 1));  // of the size that texts have everywhere
        label->Get<Label>()->SetColor(_Tone->GetColor());
        label->Get<Label>()->SetWidth(width - BETWEEN);
        label->Get<Label>()->SetText(cells_->NameOf(i));
    }
}

void RestOfList::DrawPicture() {
    constexpr float LEAST = 130;  // less would be a strip
    constexpr float GAP = 14;
    const Vec2 room = cells_->View()->ViewSize();
    // Where Decide never ran, areNamed_ is still false and the free height alone counts.
    const bool isFree = cells_->Count() > 0 && !areNamed_;
    const float free = isFree ? room.y - cells_->View()->ContentBounds().Size().y - GAP : 0;
    const bool isShown = free >= LEAST;
    _Picture->Owner().SetActive(isShown);
    if (!isShown) return;
    // Narrowed where the height would fall below its part of the width: 186 high with a lowest of
    // 0.5 gives at most 372 wide.
    _Picture->SetSize({lowest > 0 ? std::min(room.x, free / lowest) : room.x, free});
    _Picture->Owner().SetPosition({0, (free - room.y) / 2, 0});
}
