/*
 * Turns path text into lines of points and tells how far a point lies from them, negative inside.
 * PathReader takes the text command by command and flattens curves, so that the distance code
 * meets straight pieces only. Measure must run after the last change and before Distance, which
 * goes by its bounds and hole marks. BoxDistance works from its arguments alone.
 */
#include "tools/pack/art/outline.h"

#include <charconv>
#include <cmath>
#include <limits>
#include <stdexcept>
#include <string>

namespace {

constexpr int CURVE_STEPS = 12;

class PathReader {
public:
    explicit PathReader(std::string_view text) : text_(text) {}

    ArtOutline Read() {
        char command = 0;
        while (SkipSpace()) {
            if (std::isalpha(static_cast<unsigned char>(text_.front()))) {
                command = text_.front();
                text_.remove_prefix(1);
            }
            Run(command);
            // Z takes no numbers, so repeating it for a digit that follows would loop without end;
            // with 0, Run refuses the digit.
            if (command == 'Z') command = 0;
            if (command == 'M') command = 'L';  // further points after a move are lines
        }
        return std::move(outline_);
    }

private:
    bool SkipSpace() {
        size_t start = text_.find_first_not_of(" ,\t\n");
        text_.remove_prefix(start == text_.npos ? text_.size() : start);
        return !text_.empty();
    }
    float Number() {
        float value = 0;
        SkipSpace();
        // Stops at the first sign that cannot belong to the number: "10-5" gives 10, then -5.
        auto [end, fault] = std::from_chars(text_.data(), text_.data() + text_.size(), value);
        if (fault != std::errc()) throw std::runtime_error("a number is missing in a path");
        text_.remove_prefix(end - text_.data());
        return value;
    }
    Vec2 Point() {
        float x = Number();
        return {x, Number()};
    }
    void Run(char command) {
        if (command == 'M') {
            // A line starts with one point, so asking it for its first or last point is allowed
            // from here on.
            outline_.lines.push_back({{Point()}, false});
            return;
        }
        if (outline_.lines.empty()) throw std::runtime_error("a path must begin with M");
        ArtOutline::Line& line = outline_.lines.back();
        if (command == 'L') {
            line.points.push_back(Point());
        } else if (command == 'C') {
            Vec2 first = Point(), second = Point();
            outline_.AddCurve(first, second, Point());
        } else if (command == 'Q') {
            Vec2 start = line.points.back(), control = Point(), end = Point();
            // The same curve as a cubic one. On one axis, from 0 by 30 to 60, the controls become
            // 20 and 40.
            outline_.AddCurve(glm::mix(start, control, 2 / 3.0f), glm::mix(end, control, 2 / 3.0f), end);
        } else if (command == 'Z') {
            line.closed = true;
        } else {
            throw std::runtime_error("a path knows M, L, C, Q and Z only");
        }
    }

    std::string_view text_;
    ArtOutline outline_;
};

// Negative inside a closed line.
float DistanceTo(const ArtOutline::Line& line, Vec2 point) {
    float nearest = std::numeric_limits<float>::max();
    int windings = 0;
    const size_t count = line.points.size();
    for (size_t i = 0; i + (line.closed ? 0 : 1) < count; ++i) {
        const Vec2 a = line.points[i], b = line.points[(i + 1) % count];
        const Vec2 along = b - a, to = point - a;
        const float length = glm::dot(along, along);
        // The nearest spot of the piece. Two equal points give length 0; the spot is then `a`,
        // without a division by 0.
        const Vec2 off = to - along * (length > 0 ? glm::clamp(glm::dot(to, along) / length, 0.0f, 1.0f) : 0);
        nearest = std::min(nearest, glm::dot(off, off));
        if (!line.closed) continue;
        const float side = along.x * to.y - along.y * to.x;
        // Counts the pieces to the right of the point, plus one way and minus the other; a sum
        // other than 0 means inside. With <= on one end only, a corner at the point's height is
        // not counted twice.
        if (a.y <= point.y && b.y > point.y && side > 0) ++windings;
        if (a.y > point.y && b.y <= point.y && side < 0) --windings;
    }
    return windings ? -std::sqrt(nearest) : std::sqrt(nearest);
}

}  // namespace

ArtOutline ArtOutline::Read(std::string_view path) {
    return PathReader(path).Read();
}

void ArtOutline::AddCurve(Vec2 control1, Vec2 control2, Vec2 end) {
    std::vector<Vec2>& points = lines.back().points;
    // A copy, since push_back may move the points. It is in the list already, so the steps begin
    // at 1.
    const Vec2 start = points.back();
    for (int step = 1; step <= CURVE_STEPS; ++step) {
        const float t = float(step) / CURVE_STEPS, u = 1 - t;
        points.push_back(start * (u * u * u) + control1 * (3 * u * u * t) + control2 * (3 * u * t * t) +
                         end * (t * t * t));
    }
}

void ArtOutline::Measure() {
    bool firstIsLeft = false;
    for (Line& line : lines) {
        line.min = line.max = line.points.front();
        float area = 0;
        Vec2 last = line.points.back();
        for (Vec2 point : line.points) {
            line.min = glm::min(line.min, point);
            line.max = glm::max(line.max, point);
            // Adds up twice the area, whose sign tells which way round the line runs.
            area += last.x * point.y - last.y * point.x;
            last = point;
        }
        if (&line == &lines.front()) firstIsLeft = area < 0;
        line.isHole = line.closed && (area < 0) != firstIsLeft;
    }
}

Vec2 ArtOutline::Min() const {
    Vec2 min = lines.front().min;
    for (const Line& line : lines) min = glm::min(min, line.min);
    return min;
}

Vec2 ArtOutline::Max() const {
    Vec2 max = lines.front().max;
    for (const Line& line : lines) max = glm::max(max, line.max);
    return max;
}

// Inside a hole counts as outside the shape. In a ring of radius 10 with a hole of radius 4, the
// centre has solid -10 and hole -4, which gives 4; at 7 from the centre both say 3, which gives
// -3.
float ArtOutline::Distance(Vec2 point, float reach) const {
    float solid = reach, hole = reach;
    for (const Line& line : lines) {
        const Vec2 outside = glm::max(line.min - point, point - line.max);
        if (std::max(outside.x, outside.y) > reach) continue;
        float& nearest = line.isHole ? hole : solid;
        nearest = std::min(nearest, DistanceTo(line, point));
    }
    return std::max(solid, -hole);
}

float BoxDistance(Vec2 point, Vec2 min, Vec2 max, const Vec4& radii) {
    const Vec2 half = (max - min) * 0.5f, from = point - (min + max) * 0.5f;
    float radius = from.y < 0 ? (from.x < 0 ? radii[0] : radii[1]) : (from.x < 0 ? radii[3] : radii[2]);
    // At most half the shorter side, so a huge radius gives round ends.
    radius = std::min(radius, std::min(half.x, half.y));
    const Vec2 corner = glm::abs(from) - half + radius;
    return std::min(std::max(corner.x, corner.y), 0.0f) + glm::length(glm::max(corner, 0.0f)) - radius;
}
