/*
 * Lays out children that come as name, value, name, value: in two columns below full scale, else
 * with all names in one row and all values in the next. It only sets columns and gap and reorders
 * the list; Table::Place does the rest.
 */
#include "ui/pieces/values/fact_table.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/toolkit/widget/edges.h"

COMPONENT(FactTable)

namespace {
constexpr float NEAREST = 10, FARTHEST = 28;  // from one to the next
}

Rect FactTable::Place(const std::vector<Object*>& children) {
    const auto* room = Owner().GetAbove<Room>();
    centred = !room || room->Scale() >= 1;
    if (!centred) {
        columns = 2;
        gapX = NEAREST;
        return Table::Place(children);
    }
    std::vector<Object*> names, values;
    for (size_t i = 0; i < children.size(); ++i) (i % 2 == 0 ? names : values).push_back(children[i]);
    columns = static_cast<int>(names.size());
    // A column is as wide as the wider of its pair. With `width` 264 and three columns of 70, 54
    // are left for two gaps, so gapX is 27.
    float free = width;
    for (size_t i = 0; i < values.size(); ++i)
        free -= std::max(WidgetBounds(*names[i]).Size().x, WidgetBounds(*values[i]).Size().x);
    gapX = std::clamp(free / static_cast<float>(std::max(columns - 1, 1)), NEAREST, FARTHEST);
    names.insert(names.end(), values.begin(), values.end());
    return Table::Place(names);
}
