#pragma once

#include <array>

#include "battle/ground/board.h"
#include "engine/scene/ref.h"

class Object;
class PetData;

// Where the battle takes place.
struct BattlePlaces {
    // From the middle to the front, from row to row, and from column to column.
    static constexpr float FRONT = 1.4f, ROW = 1.22f, COLUMN = 2.06f;

    // How wide and high who stands there may be, and how wide the foot is. With these nobody covers another.
    struct Room {
        Vec2 figure;
        float foot;
        // From the head to what is shown above it. A summoner's comes so near to the camera that it is seen
        // higher anyway.
        float aboveHead;
        // What stands there faces the camera, which looks down on the board: in the world it is higher than
        // it is seen.
        static constexpr float SEEN_FROM_ABOVE = 1.44f;
        // What is up for who looks from the side, without coming nearer.
        static constexpr Vec3 UP{0, 0.695f, 0.719f};
        // From its place to the upper end of what is shown behind its back, which is to the left of it at -1:
        // to the right and up, as it is seen. A narrow figure has it closer.
        Vec2 BehindTheHead(float back, float width) const;
    };
    static constexpr Room PET{{1.02f, 0.84f}, 0.95f, 0.23f}, SUMMONER{{1.27f, 1.25f}, 0.9f, 0.08f},
        BOSS{{1.32f, 2.05f}, 1.36f, 0.23f};
    // Summoners and bosses are high. They stand this much nearer than the middle of their place.
    static constexpr Vec3 NEARER{0, 0, -0.5f};

    static const Room& RoomOf(const PetData& pet);

    Ref<Object> map;  // parent of all that the battle brings: units, those who fall, effects
    std::array<Vec3, Board::COUNT> player{}, enemy{};
    Vec3 _PlayerGroupPos{0}, _EnemyGroupPos{0}, _CenterPos{0};
    Vec3 escape{0};  // where a young monster flees to

    // Two boards that face each other around the map's place. Whether somebody looks on or not, ways and
    // flights are as long.
    static BattlePlaces Around(Object& map);
};
