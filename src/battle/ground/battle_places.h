#pragma once

#include <array>

#include "battle/ground/board.h"
#include "engine/scene/ref.h"

class Object;

// Where the battle takes place.
struct BattlePlaces {
    Ref<Object> map;  // parent of the units
    std::array<Vec3, Board::COUNT> player{}, enemy{};
    Vec3 _PlayerGroupPos{0}, _EnemyGroupPos{0}, _CenterPos{0};
    Vec3 escape{0};  // where a young monster flees to

    // Two boards that face each other, for battles that nobody sees.
    static BattlePlaces Plain(Object& map);
};
