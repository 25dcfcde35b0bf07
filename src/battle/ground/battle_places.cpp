/*
 * Works out where units stand and where things are shown beside them. Around computes all
 * positions once from the map's place, so they do not follow if it moves later.
 */
#include "battle/ground/battle_places.h"

#include <algorithm>

#include "data/model/pets/pet_data.h"
#include "engine/scene/object.h"

const BattlePlaces::Room& BattlePlaces::RoomOf(const PetData& pet) {
    return pet.IsBoss() ? BOSS : PET;
}

Vec2 BattlePlaces::Room::BehindTheHead(float back, float width) const {
    constexpr float BESIDE = 0.06f;
    // High ones have their head before them, and room above the back.
    const float side = std::min({width / 2 + BESIDE, figure.x / 2, 0.6f});
    return {back * side, std::min(figure.y, 1.6f) - 0.12f};
}

BattlePlaces BattlePlaces::Around(Object& map) {
    const Vec3 middle = map.WorldPosition();
    BattlePlaces places;
    places.map = &map;
    for (int number = 0; number < Board::COUNT; ++number) {
        const CellPos cell = CellPos::Of(number);
        // Cell x 0, y 1 lies 2.62 out and 2.06 deep. The player's cell is the mirror image, so
        // equal numbers share a depth.
        const float out = FRONT + ROW * static_cast<float>(cell.y);
        const float deep = COLUMN * static_cast<float>(1 - cell.x);
        places.enemy[static_cast<size_t>(number)] = middle + Vec3(out, 0, deep);
        places.player[static_cast<size_t>(number)] = middle + Vec3(-out, 0, deep);
    }
    places._PlayerGroupPos = middle - Vec3(FRONT + ROW * 1.5f, 0, 0);
    places._EnemyGroupPos = middle + Vec3(FRONT + ROW * 1.5f, 0, 0);
    places._CenterPos = middle;
    places.escape = middle + Vec3(FRONT + ROW * 8, 0, 0);
    return places;
}
