#pragma once

#include <string_view>
#include <vector>

#include "engine/maths.h"

// The outline of a drawn shape: lines of points, rows counted downwards. Closed lines hold an area.
struct ArtOutline {
    struct Line {
        std::vector<Vec2> points;
        bool closed = false;
        Vec2 min{0}, max{0};  // set by Measure, like the next
        bool isHole = false;  // runs the other way round than the first
    };
    std::vector<Line> lines;

    // Reads "M 10 20 L 30 40 C x1 y1 x2 y2 x y Q x1 y1 x y Z": move, line, curves, close. Throws
    // std::runtime_error with the reason.
    static ArtOutline Read(std::string_view path);
    void AddCurve(Vec2 control1, Vec2 control2, Vec2 end);

    // Finds the bounds, which Min, Max and Distance go by. To be called after the last change.
    void Measure();
    Vec2 Min() const;
    Vec2 Max() const;
    // How far a point is from the nearest line: negative inside the area. Lines further than `reach` are
    // passed over.
    float Distance(Vec2 point, float reach) const;
};

// The same for a box with rounded corners (upper left, upper right, lower right, lower left).
float BoxDistance(Vec2 point, Vec2 min, Vec2 max, const Vec4& radii);
