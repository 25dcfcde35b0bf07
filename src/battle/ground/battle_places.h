#pragma once

#include <array>

#include "battle/ground/board.h"
#include "engine/scene/ref.h"

class Object;

// Where the battle takes place.
struct BattlePlaces {
    // From the middle to the front, from row to row, and from column to column.
    static constexpr float FRONT = 1.4f, ROW = 1.22f, COLUMN = 2.06f;

    Ref<Object> map;  // parent of the units
    std::array<Vec3, Board::COUNT> player{}, enemy{};
    Vec3 _PlayerGroupPos{0}, _EnemyGroupPos{0}, _CenterPos{0};
    Vec3 escape{0};  // where a young monster flees to

    // Two boards that face each other around the map's place. Whether somebody looks on or not, ways and
    // flights are as long.
    static BattlePlaces Around(Object& map);
};
