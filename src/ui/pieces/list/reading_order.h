#pragma once

#include <utility>

#include "engine/scene/object.h"

// Sorts the cells of a list as they stand on the screen: line by line, each from the left.
inline std::pair<float, float> ReadingOrder(const Object& cell) {
    const Vec3& place = cell.Position();
    return {-place.y, place.x};
}
