/*
 * Draws the chains of the skill tree as ribbons and dots. Show takes the chains and works out
 * their dots once, SetOpen changes how far one of them is gold, and Draw paints from both lists,
 * which run in step by index. Ribbons and dots get their places from PointOf, so they follow the
 * same curve.
 */
#include "screens/guild/institution/skills/skill_chains.h"

#include <algorithm>
#include <array>

#include "engine/draw/draw_list.h"
#include "engine/draw/picture/atlas.h"

namespace GuildUI {

COMPONENT(SkillChains)

namespace {

using Chain = SkillChains::Chain;

constexpr float BELOW = 8;  // so far it goes on behind the skills
constexpr int STEPS = 24;

// In one row this is a straight line, otherwise a cubic Bézier curve. From (100, 0) to (200, 60)
// the ends move out to (92, 0) and (208, 60), with control points (122, 0) and (104, 60); half way
// lies (122.25, 30). The bend is thus near the start, and the rest runs along the target's row.
Vec2 PointOf(const Chain& chain, float share) {
    const Vec2 from = chain.from - Vec2(BELOW, 0), to = chain.to + Vec2(BELOW, 0);
    if (from.y == to.y) return glm::mix(from, to, share);
    const Vec2 leaves(from.x + 30, from.y), arrives(from.x + 12, to.y);
    const float rest = 1 - share;
    return rest * rest * rest * from + 3 * rest * rest * share * leaves + 3 * rest * share * share * arrives +
           share * share * share * to;
}

// The picture's upper and lower edges are soft; its middle is drawn along the way.
void AddLine(DrawList& list, const SpriteArt& art, const Chain& chain, float share, float width,
             const Color& color) {
    // Two corners at each of 25 points, and two triangles for each of the 24 pieces between them.
    std::array<DrawList::Corner, 2 * (STEPS + 1)> corners;
    std::array<uint16_t, 6 * STEPS> indices;
    const float u = (art.uv.min.x + art.uv.max.x) / 2;
    for (int i = 0; i <= STEPS; ++i) {
        const float at = share * static_cast<float>(i) / STEPS;
        // The direction is taken from a point just before to one just after. The lower bound on
        // the length avoids a division by zero where both coincide.
        const Vec2 way = PointOf(chain, at + 0.01f) - PointOf(chain, at - 0.01f);
        const Vec2 side = Vec2(-way.y, way.x) / std::max(glm::length(way), 1e-3f) * width / 2.0f;
        corners[2 * i] = {PointOf(chain, at) - side, {u, art.uv.min.y}, color};
        corners[2 * i + 1] = {PointOf(chain, at) + side, {u, art.uv.max.y}, color};
        // The last pair of corners only closes the piece before it.
        if (i == STEPS) break;
        const auto first = static_cast<uint16_t>(2 * i);
        const uint16_t both[] = {0, 1, 2, 2, 1, 3};
        for (int k = 0; k < 6; ++k) indices[6 * i + k] = static_cast<uint16_t>(first + both[k]);
    }
    list.AddTriangles(art.texture, corners, indices);
}

// Chains that begin together share their first dots.
std::vector<Vec2> DotsAlong(const Chain& chain, const std::vector<std::vector<Vec2>>& others) {
    constexpr float APART = 13;
    std::vector<Vec2> dots;
    const auto isFree = [](const std::vector<Vec2>& taken, Vec2 point) {
        return std::ranges::none_of(taken, [&](Vec2 dot) { return glm::distance(dot, point) < APART; });
    };
    // Small steps along the way; a point becomes a dot when it is at least 13 from the dots of
    // this chain and of the others.
    for (float share = 0; share <= 1; share += 0.005f) {
        const Vec2 point = PointOf(chain, share);
        if (isFree(dots, point) &&
            std::ranges::all_of(others, [&](const auto& taken) { return isFree(taken, point); }))
            dots.push_back(point);
    }
    return dots;
}

}  // namespace

void SkillChains::Show(std::vector<Chain> chains) {
    chains_ = std::move(chains);
    dots_.clear();
    // Each chain sees the dots of those before it, so a shared stretch belongs to the earliest
    // one.
    for (const Chain& chain : chains_) dots_.push_back(DotsAlong(chain, dots_));
    Changed();
}

void SkillChains::SetOpen(size_t chain, float share) {
    // Also ignores NONE, the largest size_t, which GuildSkillList keeps for a place without a
    // chain.
    if (chain >= chains_.size()) return;
    chains_[chain].open = share;
    Changed();
}

void SkillChains::Draw(DrawList& list, const Color& shown) {
    constexpr float GROUND = 16, GOLD = 9;
    const AtlasRef atlas = Atlas::Named("Guild");
    const SpriteArt* line = atlas ? atlas->Find("chain") : nullptr;
    const SpriteArt* dot = atlas ? atlas->Find("chain_dot") : nullptr;
    if (!line || !dot) return;
    auto colour = [&](const char* name) {
        Color found;
        ReadColor(name, found);
        // Lets the chains fade together with the widget.
        found.a *= shown.a;
        return found;
    };
    // What is open lies above what is not, wherever they begin together.
    for (const Chain& chain : chains_) AddLine(list, *line, chain, 1, GROUND, colour("24141C"));
    // Dots are left out once a chain is wholly open; on one that is partly open, the gold drawn
    // afterwards goes over them.
    for (size_t i = 0; i < chains_.size(); ++i)
        if (chains_[i].open < 1)
            for (const Vec2 point : dots_[i])
                list.AddSprite(*dot, Rect::Around(point, dot->size), colour("A0705C"));
    for (const Chain& chain : chains_)
        if (chain.open > 0) AddLine(list, *line, chain, chain.open, GOLD, colour("F5B648"));
}

}  // namespace GuildUI
