#pragma once

#include <array>

#include "core/kinds.h"
#include "engine/maths.h"
#include "engine/scene/ref.h"

class TargetBase;

// Measures of a side's board. Row 0 is the front, row 3 the back.
namespace MapData {
inline constexpr int tileCountW = 3, tileCountH = 4;
inline constexpr int tileWidth = 150, tileHeight = 150;
inline constexpr int spaceW = 100, spaceH = 20;
inline constexpr int summonerTileNum = 10;
}  // namespace MapData

// A place on a board by column and row.
struct CellPos {
    int x = -1, y = -1;

    static constexpr CellPos Of(int number) {
        return {number % MapData::tileCountW, number / MapData::tileCountW};
    }
    constexpr int Number() const { return y * MapData::tileCountW + x; }
    constexpr bool IsOnBoard() const {
        return x >= 0 && x < MapData::tileCountW && y >= 0 && y < MapData::tileCountH;
    }
    constexpr bool operator==(const CellPos&) const = default;
};
namespace MapData {
inline constexpr CellPos summonerTilePos = CellPos::Of(summonerTileNum);
}

struct BoardCell {
    int number = 0;
    CellPos postion;
    Data::ControlType controlType{};
    Vec3 position{0};           // in the world
    bool isOnboardPet = false;  // taken, be it by a pet that waits to be summoned
    Ref<TargetBase> unit;       // who fights here
};

// One side's twelve cells and the units on them. A cell whose unit has been destroyed counts as empty.
class Board {
public:
    static constexpr int COUNT = MapData::tileCountW * MapData::tileCountH;

    explicit Board(Data::ControlType side);
    virtual ~Board() = default;

    std::array<BoardCell, COUNT> cells;

    TargetBase* At(CellPos place) const {
        return place.IsOnBoard() ? cells[static_cast<size_t>(place.Number())].unit.get() : nullptr;
    }
    void Put(CellPos place, TargetBase* unit);
    // (-1, -1) for a unit that is not here.
    CellPos GetPetPos(const TargetBase* unit) const;
    void PetDestroy(const TargetBase* unit);
    // The first cell without a unit, or (-1, -1).
    CellPos FindEmptyPos() const;
    int GetEmptyCount() const;
    // No unit, or only dead ones.
    bool IsAllDead() const;
    // No unit on any cell, and no cell taken.
    void Clear();

    // Calls `visit` with each unit in board order. Units may leave and come meanwhile.
    template <class Visit>
    void ForEach(const Visit& visit) const {
        for (const BoardCell& cell : cells)
            if (TargetBase* unit = cell.unit.get()) visit(*unit);
    }
};
