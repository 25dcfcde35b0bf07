#pragma once

#include "engine/draw/shapes.h"
#include "engine/maths.h"

// Where one looks from: what everything that stands on the stage needs to know to paint itself.
struct Eye {
    Vec3 place{0};
    Vec3 right{1, 0, 0};
    Vec3 up{0, 1, 0};
    Vec3 forward{0, 0, 1};
    float far = 1000;
    float slope = 1;    // half the height of what is seen one unit away
    bool flat = false;  // shows the 2D screen

    float Distance(const Vec3& point) const { return glm::dot(point - place, forward); }
};

struct Ray {
    Vec3 start{0};
    Vec3 direction{0, 0, 1};

    Vec3 At(float distance) const { return start + direction * distance; }
};
