#pragma once

#include <vector>

#include "engine/draw/shapes.h"
#include "engine/maths.h"

class Camera;
class Card;
class UnitModel;

// Where somebody or something on a map is seen.
struct Seen {
    static constexpr float MUCH = 0.12f;  // of a creature that is hidden

    float distance = 0;  // from the camera
    Rect place = {};     // on the 2D screen; empty behind the camera

    // It stands before that one, and hides more than such a part of it.
    bool Covers(const Seen& other, float part = MUCH) const;
    // Creatures are seen with their tails.
    Seen AsWideAsHigh() const;
};

Seen SeenFrom(const Camera& camera, const Card& card);
// About as wide as its head.
Seen SeenFrom(const Camera& camera, const UnitModel& figure);
// A creature that would stand there.
Seen SeenFrom(const Camera& camera, const Vec3& place);

// A creature there would hide none of these, and none of them it.
bool IsFreeSight(const Vec3& place, const std::vector<const UnitModel*>& others);
// A letter, a button or the small map lies over one of its corners.
bool IsBelowControls(const Rect& place);
