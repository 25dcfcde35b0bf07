#pragma once

#include <array>

#include "engine/maths.h"

// An upright rectangle; y points up.
struct Rect {
    Vec2 min{0};
    Vec2 max{0};

    static Rect Around(Vec2 centre, Vec2 size) { return {centre - size * 0.5f, centre + size * 0.5f}; }
    Vec2 Size() const { return max - min; }
    Vec2 Centre() const { return (min + max) * 0.5f; }
    bool Contains(Vec2 point) const {
        return point.x >= min.x && point.x <= max.x && point.y >= min.y && point.y <= max.y;
    }
    bool IsEmpty() const { return min.x >= max.x || min.y >= max.y; }
    // What both share; empty when they do not touch.
    Rect Within(const Rect& other) const {
        Rect shared{glm::max(min, other.min), glm::min(max, other.max)};
        return {shared.min, glm::max(shared.min, shared.max)};
    }
    bool operator==(const Rect&) const = default;
};

// What is shown fades out towards the edges of a place: so far from the left, lower, right and upper one.
struct SoftEdges {
    Rect place;
    Vec4 width{0};

    bool IsHard() const { return width == Vec4(0); }
    bool operator==(const SoftEdges&) const = default;
};

// Where the parts of a flat picture end up: turned, stretched and moved.
struct Affine {
    Vec2 x{1, 0};
    Vec2 y{0, 1};
    Vec2 origin{0};

    Vec2 operator()(Vec2 point) const { return x * point.x + y * point.y + origin; }
    // What `matrix` does to the plane z = 0, seen from the front.
    static Affine Of(const Mat4& matrix) { return {Vec2(matrix[0]), Vec2(matrix[1]), Vec2(matrix[3])}; }
    bool operator==(const Affine&) const = default;
};
