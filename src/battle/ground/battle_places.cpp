#include "battle/ground/battle_places.h"

#include "engine/scene/object.h"

BattlePlaces BattlePlaces::Plain(Object& map) {
    constexpr float FRONT = 2, ROW = 1.3f, COLUMN = 2.1f;
    BattlePlaces places;
    places.map = &map;
    for (int number = 0; number < Board::COUNT; ++number) {
        const CellPos cell = CellPos::Of(number);
        const Vec3 place(FRONT + ROW * static_cast<float>(cell.y), 0,
                         COLUMN * static_cast<float>(1 - cell.x));
        places.enemy[static_cast<size_t>(number)] = place;
        places.player[static_cast<size_t>(number)] = Vec3(-place.x, place.y, place.z);
    }
    places._PlayerGroupPos = {-FRONT - ROW * 1.5f, 0, 0};
    places._EnemyGroupPos = {FRONT + ROW * 1.5f, 0, 0};
    places.escape = {FRONT + ROW * 8, 0, 0};
    return places;
}
