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
void ShowGroup(CellGrid& group, const std::vector<int>& numbers, void (*write)(Cell&, int, int),
               int table = 0) {
    group.Clear();
    for (int number : numbers)
        if (auto* cell = number > 0 ? group.Add<Cell>() : nullptr) write(*cell, table, number);
    group.Tidy();
    group.Owner().SetActive(group.Count() > 0);
}

void ShowCreature(PetPortrait& cell, int table, int number) {
    cell.SetPetInfo(table, number);
}

void ShowThing(ItemPortrait& cell, int, int number) {
    cell.SetItemInfo(ItemTypeOf(number), number);
    cell.HideItemCount();
    cell.HideTier();
    cell.SetEnableTooltip(true, true);
}

}  // namespace

void EntryContents::Show(const EntryRow& row) {
    ShowGroup<PetPortrait>(*_GetMonsterListView, row.pets, &ShowCreature, PetPortrait::PET);
    ShowGroup<PetPortrait>(*_MonsterListView, row.monsters, &ShowCreature, row.monsterTable);
    ShowGroup<ItemPortrait>(*_GetItemListView, row.items, &ShowThing);
}

std::array<CellGrid*, 3> EntryContents::Groups() const {
    return {_GetMonsterListView.get(), _MonsterListView.get(), _GetItemListView.get()};
}

float EntryContents::Filled() const {
    const auto count =
        std::ranges::count_if(Groups(), [](const CellGrid* group) { return group->Count() > 0; });
    return static_cast<float>(std::max<std::ptrdiff_t>(count, 1));
}

void EntryGroups::Fit(float width) {
    constexpr float BETWEEN_CELLS = 5;
    auto& row = *Owner().Get<Table>();
    const float share = (width + row.Gap().x) / Filled() - row.Gap().x;
    for (CellGrid* group : Groups()) {
        group->Owner().Get<Widget>()->SetWidth(share);
        auto& grid = dynamic_cast<Grid&>(*group->Layout());
        const float step = grid.CellSize().x * grid.Owner().Scale().x;
        grid.SetPerLine(static_cast<int>((share + BETWEEN_CELLS) / step));
    }
    row.Reposition();
}

void EntryWells::Fit(float width, float height) {
    constexpr float LOWEST = 72, HIGHEST = 260, SHARE = 0.86f, CELL = 104, LARGEST = 1.2f, SMALL = 0.7f,
                    RIM = 6;
    const Vec2 well(width, std::clamp(LOWEST + height / Filled(), LOWEST, HIGHEST));
    // All cells are as large as those of the longest row.
    float scale = std::min(SHARE * well.y / CELL, LARGEST);
    for (const CellGrid* group : Groups()) {
        const auto& grid = dynamic_cast<const Grid&>(*group->Layout());
        const float room = width - grid.Owner().Position().x - RIM;
        scale = std::min(
            scale, room / (grid.CellSize().x * static_cast<float>(std::max<size_t>(group->Count(), 1))));
    }
    for (CellGrid* group : Groups()) {
        if (group->Count() == 0) continue;
        group->Owner().Get<Widget>()->SetSize(well);
        group->Layout()->Owner().SetScale(Vec3(scale));
        for (CardCell* cell : group->Owner().GetAllBelow<CardCell>()) cell->ShowTwoElements(scale > SMALL);
    }
    Owner().Get<Table>()->Reposition();
}

}  // namespace StageUI
