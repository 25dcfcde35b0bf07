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
};

// Small cells in groups side by side, which share the width.
class EntryGroups : public EntryContents {
public:
    void Fit(float width);

private:
    FIELDS(EntryGroups, _GetMonsterListView, _MonsterListView, _GetItemListView)
};

// Large cells, a well for each group. The wells share what height there is beyond their least, and their
// cells grow with them.
class EntryWells : public EntryContents {
public:
    void Fit(float width, float height);

private:
    FIELDS(EntryWells, _GetMonsterListView, _MonsterListView, _GetItemListView)
};

}  // namespace StageUI
