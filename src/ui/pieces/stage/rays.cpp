#include "ui/pieces/stage/rays.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "engine/draw/draw_list.h"

COMPONENT(Rays)

namespace {

// As content/art/svg/stage/rays.svg has them, with a little room around each. Lengths are shares of half the
// picture's width.
constexpr int COUNT = 16;
constexpr float TURN = 2 * std::numbers::pi_v<float> / COUNT;  // from one to the next, clockwise
constexpr float WIDTH = TURN / 2, ROOM = TURN / 20;
constexpr float MIDDLE = 0.65f;  // so far the light has no gaps
constexpr float END = 0.96f;     // nothing can be seen any more

}  // namespace

void Rays::Draw(DrawList& list, const Color& shown) {
    const SpriteArt* art = GetAtlas() ? GetAtlas()->Find(SpriteName()) : nullptr;
    if (!art) return;
    const Rect place = LocalRect();
    const auto corner = [&](float angle, float length) {
        const Vec2 share = 0.5f + 0.5f * length * Vec2(std::cos(angle), -std::sin(angle));
        return DrawList::Corner{place.min + share * place.Size(), art->uv.min + share * art->uv.Size(),
                                shown};
    };
    std::array<DrawList::Corner, 4 * COUNT + 1> corners;
    std::array<uint16_t, 12 * COUNT> indices;
    corners[4 * COUNT] = corner(0, 0);
    for (int i = 0; i < COUNT; ++i) {
        const float from = float(i) * TURN - ROOM, to = from + WIDTH + 2 * ROOM;
        const float outside = 1 / std::cos((to - from) / 2);  // straight edges lie outside the circles
        const std::array ray = {corner(from, MIDDLE * outside), corner(from, END * outside),
                                corner(to, END * outside), corner(to, MIDDLE * outside)};
        std::ranges::copy(ray, corners.begin() + 4 * i);
        const int a = 4 * i, next = 4 * ((i + 1) % COUNT), centre = 4 * COUNT;
        const int triangles[] = {a, a + 1, a + 2, a, a + 2, a + 3, centre, a, a + 3, centre, a + 3, next};
        std::ranges::copy(triangles, indices.begin() + 12 * i);
    }
    list.AddTriangles(art->texture, corners, indices);
}
