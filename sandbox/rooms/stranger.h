#pragma once

#include <optional>
#include <random>
#include <string>
#include <vector>

#include "engine/service/room_frames.h"

// Somebody who wanders about a field: walks, stops, fights, leaves and comes back, always with the
// same look and pet, and sometimes says what no client understands.
class Stranger {
public:
    // `order`: whether it comes first or later.
    Stranger(int person, int order, std::string server);

    RoomPlayer Introduce() const;

    // Where it stands, or is about to. None while it is away.
    std::optional<Vec3> Place() const;

    // What becomes of the next moments. It keeps away from `company`, and stands where that sees it well.
    struct Step {
        enum Kind { Nothing, Moves, Changes, Says, Comes, Leaves };
        Kind kind = Nothing;
        RoomMove move = {};              // the view is the room's matter
        RoomProperties properties = {};  // that change
        std::string nonsense = {};
    };
    Step Act(float seconds, const Vec3& company, std::vector<Vec3> others);

private:
    enum class Doing { Waiting, Walking, Fighting, Away };
    Step Decide(const Vec3& company);
    std::optional<Vec3> FindPlace(const Vec3& company);
    Step Begin(Doing doing, float seconds, Step step);
    float Roll(float from, float to);

    size_t person_;
    std::string server_;  // the game server that it plays on
    std::mt19937 dice_;
    Doing doing_ = Doing::Away;
    float left_ = 0;  // seconds of that
    Vec3 place_{0}, goal_{0};
    Vec3 company_{0};
    std::vector<Vec3> others_;
};
