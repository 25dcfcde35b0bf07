/*
 * Keeps a side's cells and answers who stands where. The constructor numbers the cells, and the
 * methods then put units in, look them up or take them out. Searches walk the cells by number, so
 * the lowest number wins.
 */
#include "battle/ground/board.h"

#include <algorithm>

#include "battle/units/target_base.h"

Board::Board(Data::ControlType side) {
    for (int number = 0; number < COUNT; ++number) {
        BoardCell& cell = cells[static_cast<size_t>(number)];
        cell.number = number;
        // Number 7 becomes column 1, row 2: 7 % 3 and 7 / 3.
        cell.postion = CellPos::Of(number);
        cell.controlType = side;
    }
}

void Board::Put(CellPos place, TargetBase* unit) {
    // The (-1, -1) of a failed search would give number -4, so places off the board are ignored.
    if (place.IsOnBoard()) cells[static_cast<size_t>(place.Number())].unit = unit;
}

CellPos Board::GetPetPos(const TargetBase* unit) const {
    for (const BoardCell& cell : cells)
        if (unit && cell.unit == unit) return cell.postion;
    return {};
}

void Board::PetDestroy(const TargetBase* unit) {
    // Unlike Clear, this leaves isOnboardPet as it was.
    for (BoardCell& cell : cells)
        if (unit && cell.unit == unit) cell.unit = nullptr;
}

CellPos Board::FindEmptyPos() const {
    for (const BoardCell& cell : cells)
        if (!cell.unit) return cell.postion;
    return {};
}

int Board::GetEmptyCount() const {
    return static_cast<int>(std::ranges::count_if(cells, [](const BoardCell& cell) { return !cell.unit; }));
}

bool Board::IsAllDead() const {
    return std::ranges::all_of(cells,
                               [](const BoardCell& cell) { return !cell.unit || cell.unit->IsDead(); });
}

void Board::Clear() {
    for (BoardCell& cell : cells) {
        cell.unit = nullptr;
        cell.isOnboardPet = false;
    }
}
