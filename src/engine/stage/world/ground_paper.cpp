/*
 * Turns a short list of points into a smooth outline in world space and paints it as strips of
 * triangles with fading edges. Build makes the corners, each with a direction out of the paper,
 * and BuildWhereItLies runs it again once the owner's place version has changed. Paint, Outline
 * and KeepsBare use the same corners, so what is painted and what is kept free agree. The width of
 * the fade depends on the eye and is worked out while painting.
 */
#include "engine/stage/world/ground_paper.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>

#include "engine/draw/mesh.h"
#include "engine/draw/screen.h"
#include "engine/scene/object.h"

COMPONENT(GroundPaper)

namespace {

constexpr int STEPS = 12;  // from one point to the next

// A curve through the four points, between the second and the third.
Vec2 Curve(const std::array<Vec2, 4>& p, float share) {
    const float s = share, s2 = s * s, s3 = s2 * s;
    // A Catmull-Rom spline: share 0 gives p[1] and share 1 gives p[2]; the outer two only bend the
    // way, so that neighbouring pieces join without a kink.
    return 0.5f * (2.0f * p[1] + (p[2] - p[0]) * s + (2.0f * p[0] - 5.0f * p[1] + 4.0f * p[2] - p[3]) * s2 +
                   (3.0f * p[1] - p[0] - 3.0f * p[2] + p[3]) * s3);
}

std::vector<Vec2> SmoothLine(const std::vector<float>& numbers, bool isClosed) {
    const int count = static_cast<int>(numbers.size() / 2);
    auto point = [&](int i) {
        // A closed line goes round, so -1 is its last point; an open one repeats its ends, so that
        // Curve has four points there too.
        const auto place = static_cast<size_t>(isClosed ? (i + count) % count : std::clamp(i, 0, count - 1));
        return Vec2(numbers[place * 2], numbers[place * 2 + 1]);
    };
    std::vector<Vec2> line;
    for (int i = 0; i < (isClosed ? count : count - 1); ++i)
        for (int step = 0; step < STEPS; ++step)
            line.push_back(Curve({point(i - 1), point(i), point(i + 1), point(i + 2)}, float(step) / STEPS));
    // The loop stops one step short of the end. Three points of a path give 2 * 12 + 1 = 25
    // places; four of a sheet give 49, the last equal to the first.
    line.push_back(point(isClosed ? 0 : count - 1));
    return line;
}

Color Clear(Color color) {
    color.a = 0;
    return color;
}

// How wide an edge has to fade so that it covers about a pixel, seen from there.
float Softness(const Vec3& place, const Vec3& out, const Eye& eye) {
    const float distance = std::max(eye.Distance(place), 0.5f);
    const float pixel = distance * eye.slope * 2 / Screen::LAYOUT_HEIGHT;
    Vec3 ahead(eye.forward.x, 0, eye.forward.z);
    const float flat = glm::length(ahead);
    if (flat < 0.1f) return pixel;
    ahead /= flat;
    // What lies far away is seen from the side.
    const float squeezed = std::clamp(distance / std::max(eye.place.y - place.y, 0.1f), 1.0f, 20.0f);
    // Seen from 5 above the ground at a distance of 50, the ground is squeezed 10 times: an edge
    // that faces ahead fades over 10 times the width of one that faces sideways.
    return pixel * (std::abs(glm::dot(out, eye.right)) + std::abs(glm::dot(out, ahead)) * squeezed);
}

// Strips of triangles between neighbouring rows of corners.
class Strips {
public:
    explicit Strips(Mesh& mesh) : mesh_(mesh) {}

    template <size_t N>
    void Row(const std::array<std::pair<Vec3, Color>, N>& corners) {
        const auto first = static_cast<uint16_t>(corners_.size());
        for (const auto& [place, color] : corners) corners_.push_back({place, Vec2(0.5f), Ink(color)});
        // The first row has nothing to join. Corners are numbered with 16 bits, so no more than
        // 65536 may gather before End.
        if (first == 0) return;
        for (uint16_t i = 0; i + 1 < static_cast<uint16_t>(N); ++i) {
            const auto near = static_cast<uint16_t>(first + i), before = static_cast<uint16_t>(near - N);
            const auto next = static_cast<uint16_t>(near + 1), beforeNext = static_cast<uint16_t>(before + 1);
            indices_.insert(indices_.end(), {before, beforeNext, next, before, next, near});
        }
    }
    void End() {
        mesh_.AddTriangles(Texture::White(), corners_, indices_);
        corners_.clear();
        indices_.clear();
    }

private:
    Mesh& mesh_;
    // Shared by all Strips, and clearing keeps their memory; one must reach End before another
    // begins its rows.
    static inline std::vector<Mesh::Corner> corners_;
    static inline std::vector<uint16_t> indices_;
};

}  // namespace

void GroundPaper::Build() {
    edges_.clear();
    const bool isPath = width > 0;
    // Two points for a path, three for a sheet. With fewer, edges_ stays empty and nothing is
    // painted or kept bare.
    if (points.size() < (isPath ? 4 : 6)) return;
    const std::vector<Vec2> line = SmoothLine(points, !isPath);
    Vec2 low = line[0], high = line[0], middle(0);
    for (const Vec2& point : line) {
        low = glm::min(low, point);
        high = glm::max(high, point);
        middle += point / float(line.size());
    }
    const Color& away = farColor.a > 0 ? farColor : color;
    const Mat4& own = Owner().WorldMatrix();
    auto corner = [&](Vec2 point, Vec2 out) {
        const float share = (point.y - low.y) / std::max(high.y - low.y, 0.01f);
        return Corner{Vec3(own * Vec4(point.x, 0, point.y, 1)),
                      glm::normalize(Vec3(own * Vec4(out.x, 0, out.y, 0))),
                      Mix(color, away, std::clamp(share, 0.0f, 1.0f))};
    };
    middle_ = corner(middle, {0, 1});
    edges_.resize(isPath ? 2 : 1);
    for (size_t i = 0; i < line.size(); ++i) {
        const size_t last = line.size() - 1;
        // A closed line holds its first point twice, so the neighbours across the seam are last -
        // 1 and 1. Both corners there get the same direction, and the edge shows no break.
        const Vec2 before = line[i > 0    ? i - 1
                                 : isPath ? 0
                                          : last - 1],
                   after = line[i < last ? i + 1
                                : isPath ? last
                                         : 1];
        const Vec2 way = glm::normalize(after - before);
        const Vec2 right(way.y, -way.x);
        if (isPath) {
            // Counts the steps left to the tip: 24 or more give the full width, 12 give half of
            // it, 0 none.
            const float left = pointed ? std::min(float(last - i) / (2 * STEPS), 1.0f) : 1;
            const Vec2 half = right * (width / 2 * left);
            edges_[0].corners.push_back(corner(line[i] - half, -right));
            edges_[1].corners.push_back(corner(line[i] + half, right));
        } else {
            // The points may run round either way, so the side that faces away from the middle is
            // taken.
            const bool isOut = glm::dot(right, line[i] - middle) > 0;
            edges_[0].corners.push_back(corner(line[i], isOut ? right : -right));
        }
    }
}

void GroundPaper::BuildWhereItLies() {
    const uint32_t place = Owner().PlaceVersion();
    // Compares the place alone: new points, widths or colors do not show until the place version
    // changes.
    if (std::exchange(builtAt_, place) != place) Build();
}

std::vector<GroundPaper*> GroundPaper::Around(const Object& object) {
    return object.Topmost().GetAllBelow<GroundPaper>(true);
}

std::vector<std::pair<Vec2, Vec2>> GroundPaper::Outline() {
    BuildWhereItLies();
    std::vector<std::pair<Vec2, Vec2>> outline;
    for (const Edge& edge : edges_)
        for (const Corner& each : edge.corners)
            outline.emplace_back(Vec2(each.place.x, each.place.z), Vec2(each.out.x, each.out.z));
    return outline;
}

bool GroundPaper::KeepsBare(Vec2 place) {
    constexpr float MARGIN = 0.5f;
    if (!bare) return false;
    BuildWhereItLies();
    float nearest = std::numeric_limits<float>::max();
    bool isInside = false;
    for (const Edge& edge : edges_)
        for (const Corner& each : edge.corners) {
            // The nearest corner decides. With an edge at x = 2 that faces +x, a place at 1.5 is
            // inside, one at 2.4 is outside but within the margin, and one at 2.6 is free.
            const Vec2 way(each.place.x - place.x, each.place.z - place.y);
            if (glm::length(way) >= nearest) continue;
            nearest = glm::length(way);
            isInside = glm::dot(way, Vec2(each.out.x, each.out.z)) > 0;
        }
    return isInside || nearest < MARGIN;
}

void GroundPaper::Paint(Mesh& mesh, const Eye& eye) {
    if (eye.flat) return;
    BuildWhereItLies();
    if (edges_.empty()) return;
    Strips strips(mesh);
    const std::vector<Corner>& first = edges_.front().corners;
    const std::vector<Corner>* second = edges_.size() > 1 ? &edges_[1].corners : nullptr;
    for (size_t i = 0; i < first.size(); ++i) {
        const Corner& a = first[i];
        const Vec3 soft = a.out * Softness(a.place, a.out, eye);
        if (second) {
            const Corner& b = (*second)[i];
            const Vec3 other = b.out * Softness(b.place, b.out, eye);
            strips.Row<4>({{{a.place + soft, Clear(a.color)},
                            {a.place, a.color},
                            {b.place, b.color},
                            {b.place + other, Clear(b.color)}}});
        } else {
            // The middle ends every row, so one triangle of each inner pair has no area and the
            // others form a fan.
            strips.Row<3>(
                {{{a.place + soft, Clear(a.color)}, {a.place, a.color}, {middle_.place, middle_.color}}});
        }
    }
    strips.End();
    if (rim.a <= 0) return;
    for (const Edge& edge : edges_) {
        for (const Corner& each : edge.corners) {
            const Vec3 soft = each.out * Softness(each.place, each.out, eye),
                       half = each.out * (rimWidth / 2);
            strips.Row<4>({{{each.place - half - soft, Clear(rim)},
                            {each.place - half, rim},
                            {each.place + half, rim},
                            {each.place + half + soft, Clear(rim)}}});
        }
        // Without an End for each edge, the second side of a path would be joined to the last row
        // of the first.
        strips.End();
    }
}
