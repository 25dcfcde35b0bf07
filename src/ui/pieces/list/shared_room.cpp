/*
 * Divides the room of a widget into equal cells and fills them column by column, giving each child
 * that has a widget the size of its cell.
 */
#include "ui/pieces/list/shared_room.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/toolkit/widget/widget.h"

COMPONENT(SharedRoom)

namespace {
constexpr float COLUMN_GAP = 14;
}

Rect SharedRoom::Place(const std::vector<Object*>& children) {
    const auto* widget = Owner().Get<Widget>();
    const int count = static_cast<int>(children.size());
    if (!widget || count == 0) return {};
    const Rect room = widget->LocalRect();
    // In a height of 100 with lowest 26, 3 lines fit. 4 children then need 2 columns, and lines is
    // counted again from these: 2 and 2, not 3 and 1.
    const int most = std::clamp(static_cast<int>(room.Size().y / lowest), 1, count);
    const int columns = (count + most - 1) / most;
    const int lines = (count + columns - 1) / columns;
    const Vec2 gap(COLUMN_GAP, 0);
    // Columns have one gap fewer than their number, so one is added first: (300 + 14) / 2 - 14 =
    // 143.
    cell_ = (room.Size() + gap) / Vec2(columns, lines) - gap;
    for (int i = 0; i < count; ++i) {
        Object& child = *children[static_cast<size_t>(i)];
        const Vec2 place = Vec2(i / lines, i % lines) * (cell_ + gap) + cell_ / 2.0f;
        if (auto* line = child.Get<Widget>()) line->SetSize(cell_);
        child.SetPosition({room.min.x + place.x, room.max.y - place.y, 0});
    }
    return room;
}
