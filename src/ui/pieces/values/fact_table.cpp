#include "ui/pieces/values/fact_table.h"

#include "engine/scene/object.h"
#include "engine/toolkit/widget/edges.h"

COMPONENT(FactTable)

Rect FactTable::Place(const std::vector<Object*>& children) {
    const auto* room = Owner().GetAbove<Room>();
    if (room && room->Scale() < 1) {
        columns = 2;
        return Table::Place(children);
    }
    std::vector<Object*> names, values;
    for (size_t i = 0; i < children.size(); ++i) (i % 2 == 0 ? names : values).push_back(children[i]);
    columns = static_cast<int>(names.size());
    names.insert(names.end(), values.begin(), values.end());
    return Table::Place(names);
}
