#include "ui/pieces/list/rest_of_list.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/list/scroll_view.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/list/few_cells.h"

COMPONENT(RestOfList)

namespace {
constexpr float LEAST = 130;     // less would be a strip,
constexpr float LOWEST = 0.26f;  // and a lower one, as part of its width, would cut heads off
constexpr float GAP = 14;
}  // namespace

void RestOfList::Fit(Vec2 room, float taken) {
    const float free = room.y - taken - GAP;
    const Vec2 size(std::min(room.x, free / LOWEST), free);
    const bool isShown = taken > 0 && free >= LEAST;
    _Picture->Owner().SetActive(isShown);
    if (!isShown) return;
    _Picture->SetSize(size);
    _Picture->Owner().SetPosition({0, (size.y - room.y) / 2, 0});
}

void RestOfList::Created() {
    const auto* cells = Owner().GetAbove<CellGrid>();
    if (cells && cells->Layout()) cells->Layout()->TellSizeTo(*this);
}

void RestOfList::Resized() {
    const auto* cells = Owner().GetAbove<CellGrid>();
    if (!cells || !cells->View()) return;
    const bool fillsItself = Owner().Get<FewCells>() && !cells->NameOf(0).empty();
    const bool isFree = cells->Count() > 0 && !fillsItself;
    Fit(cells->View()->ViewSize(), isFree ? cells->View()->ContentBounds().Size().y : 0);
}
