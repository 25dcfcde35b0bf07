#pragma once

#include <array>

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "ui/pieces/list/cell_grid.h"

namespace StageUI {

struct EntryRow;

// Whom one meets behind a row of the list, whom one fights and what one gains, each in a group of cells.
class EntryContents : public Component {
public:
    void Show(const EntryRow& row);

protected:
    std::array<CellGrid*, 3> Groups() const;
    // How many of them have something in them.
    float Filled() const;

    Ref<CellGrid> _GetMonsterListView, _MonsterListView, _GetItemListView;

    FIELDS(EntryContents, _GetMonsterListView, _MonsterListView, _GetItemListView)
};

// Groups side by side, which share the width; their cells are as large as that and the height allow.
class EntryGroups : public EntryContents {
public:
    // `height` is what there is beyond the least one of the groups; it may be negative.
    void Fit(float width, float height);

    FIELDS_OF(EntryGroups, EntryContents)
};

// Large cells, a well for each group. The wells share what height there is beyond their least, and their
// cells grow with them.
class EntryWells : public EntryContents {
public:
    // `height` is what the list has left beyond the least one of the wells; it may be negative.
    void Fit(float width, float height);

    FIELDS_OF(EntryWells, EntryContents)
};

}  // namespace StageUI
