/*
 * Fills three groups of cells with the pets, opponents and goods of a row and fits them into a
 * given room. Show has to run before Fit, because both kinds of Fit reckon with the number of
 * cells. EntryGroups tries several numbers of lines and takes the one with the largest cells,
 * while EntryWells keeps each group in one row and finds one scale that suits them all.
 */
#include "screens/world/stages/entry_contents.h"

#include <algorithm>

#include "data/looks/look.h"
#include "engine/toolkit/list/grid.h"
#include "screens/world/stages/entry_row.h"
#include "ui/items/item_portrait.h"
#include "ui/pets/pet_portrait.h"

namespace StageUI {

COMPONENT(EntryGroups)
COMPONENT(EntryWells)

namespace {

// A group without any cell is not there.
template <class Cell>
void ShowGroup(CellGrid& group, const std::vector<int>& numbers, auto write) {
    group.Clear();
    // Numbers of zero or less get no cell, so a list of nothing but zeros hides its group.
    for (int number : numbers)
        if (auto* cell = number > 0 ? group.Add<Cell>() : nullptr) write(*cell, number);
    group.Tidy();
    group.Owner().SetActive(group.Count() > 0);
}

// Rounds up: seven cells in three lines need (7 + 2) / 3 = 3 columns. An empty group needs none.
int Columns(const CellGrid& group, int lines) {
    return (static_cast<int>(group.Count()) + lines - 1) / lines;
}

void ShowThing(ItemPortrait& cell, int number) {
    cell.SetItemInfo(ItemTypeOf(number), number);
    cell.HideItemCount();
    cell.HideTier();
    cell.SetEnableTooltip(true, true);
}

}  // namespace

void EntryContents::Show(const EntryRow& row) {
    ShowGroup<PetPortrait>(*_GetMonsterListView, row.pets,
                           [](PetPortrait& cell, int pet) { cell.SetPetInfo(PetPortrait::PET, pet); });
    ShowGroup<PetPortrait>(*_MonsterListView, row.monsters, [&row](PetPortrait& cell, int monster) {
        cell.SetPetInfo(row.monsterTable, monster);
        cell.SetPortraitLevel(row.opponents.LevelOf(monster));
    });
    ShowGroup<ItemPortrait>(*_GetItemListView, row.items, &ShowThing);
}

std::array<CellGrid*, 3> EntryContents::Groups() const {
    return {_GetMonsterListView.get(), _MonsterListView.get(), _GetItemListView.get()};
}

float EntryContents::Filled() const {
    const auto count =
        std::ranges::count_if(Groups(), [](const CellGrid* group) { return group->Count() > 0; });
    // At least one, because EntryWells divides by it even when all groups are empty.
    return static_cast<float>(std::max<std::ptrdiff_t>(count, 1));
}

void EntryGroups::Fit(float width, float height) {
    constexpr float LOWEST = 130, HEADING = 36, RIM = 9, LARGEST = 1;
    constexpr int MOST_LINES = 3;
    auto& row = *Owner().Get<Table>();
    const Vec2 cell = dynamic_cast<const Grid&>(*_GetItemListView->Layout()).CellSize();
    // What is left for the cells after the gaps, rims and heading. With a width of 600, a gap of
    // 10 and two filled groups that is 600 + 10 - 2 * 28 = 554, and a height of 115 leaves 200. A
    // negative height counts as zero.
    const Vec2 free(width + row.Gap().x - Filled() * (row.Gap().x + 2 * RIM),
                    LOWEST + std::max(height, 0.0f) - HEADING - RIM);
    // As many lines as leave the cells largest.
    float scale = 0, columns = 1;
    int lines = 1;
    // Ten cells of 100 by 100 in a single group, with 554 by 200 free, reach 0.55 in one line, 1.0
    // in two and 0.67 in three, so two lines win.
    for (int tried = 1; tried <= MOST_LINES; ++tried) {
        float needed = 0;
        for (const CellGrid* group : Groups()) needed += static_cast<float>(Columns(*group, tried));
        const Vec2 share = free / (cell * Vec2(std::max(needed, 1.0f), tried));
        const float larger = std::min({share.x, share.y, LARGEST});
        // On a tie the fewer lines stay.
        if (larger <= scale) continue;
        scale = larger;
        columns = std::max(needed, 1.0f);
        lines = tried;
    }
    for (CellGrid* group : Groups()) {
        const int own = Columns(*group, lines);
        // Each group gets width by its share of the columns, so that cells of the same scale fill
        // all of them alike.
        const Vec2 size(2 * RIM + free.x * static_cast<float>(own) / columns, free.y + HEADING + RIM);
        group->Owner().Get<Widget>()->SetSize(size);
        auto& grid = dynamic_cast<Grid&>(*group->Layout());
        grid.SetPerLine(own);
        grid.Owner().SetScale(Vec3(scale));
        grid.Owner().SetPosition({size.x / 2, -HEADING - free.y / 2, 0});
    }
    row.Reposition();
}

void EntryWells::Fit(float width, float height) {
    constexpr float LOWEST = 72, HIGHEST = 260, SHARE = 0.86f, CELL = 104, LARGEST = 1.2f, SMALL = 0.7f,
                    RIM = 6;
    // The height is divided among the filled wells: 200 for two of them makes each 172 high, and a
    // negative height ends at the least of 72.
    const Vec2 well(width, std::clamp(LOWEST + height / Filled(), LOWEST, HIGHEST));
    // All cells are as large as those of the longest row.
    float scale = std::min(SHARE * well.y / CELL, LARGEST);
    for (const CellGrid* group : Groups()) {
        const auto& grid = dynamic_cast<const Grid&>(*group->Layout());
        // The cells begin at the grid's own x, so just what lies to the right of it counts.
        const float room = width - grid.Owner().Position().x - RIM;
        scale = std::min(
            scale, room / (grid.CellSize().x * static_cast<float>(std::max<size_t>(group->Count(), 1))));
    }
    for (CellGrid* group : Groups()) {
        if (group->Count() == 0) continue;
        group->Owner().Get<Widget>()->SetSize(well);
        group->Layout()->Owner().SetScale(Vec3(scale));
        // Two elements are shown only on cells scaled above SMALL. A well of the least height
        // gives 0.86 * 72 / 104, about 0.6, and thus does without.
        for (CardCell* cell : group->Owner().GetAllBelow<CardCell>()) cell->ShowTwoElements(scale > SMALL);
    }
    Owner().Get<Table>()->Reposition();
}

}  // namespace StageUI
