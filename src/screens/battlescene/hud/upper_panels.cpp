/*
 * Measures panels by the edges they hang at and finds the lowest end of those that a stretch of
 * the screen touches. A panel left at its zeros changes nothing, as the end starts at HIGHEST and
 * only grows.
 */
#include "screens/battlescene/hud/upper_panels.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/toolkit/widget/edges.h"

UpperPanels::Panel UpperPanels::Panel::Measure(const Object& panel) {
    constexpr float BESIDE = 10, BELOW = 4;
    const Vec2 size = panel.Get<Widget>()->Size();
    const auto& edges = *panel.Get<Edges>();
    const std::optional<float> side = edges.Left() ? edges.Left() : edges.Right();
    // Hanging 20 from an edge and 200 wide, it reaches 20 + 200 + 10 = 230. One without a side
    // edge is measured from the middle to its right end.
    return {side ? *side + size.x + BESIDE : panel.Position().x + size.x / 2,
            edges.Top().value_or(0) + size.y + BELOW};
}

float UpperPanels::EndOver(float left, float right, float width, bool hasBoss) const {
    constexpr float HIGHEST = 84;  // also where there is none
    constexpr float FRONT = 150;   // from the middle on the rival's side of the board lies below his panel
    float end = HIGHEST;
    if (hasBoss && left < width / 2 + boss.side) end = std::max(end, boss.lower);
    if (left < summoner.side) end = std::max(end, summoner.lower);
    // At a width of 1000 this begins at 650, or further left for a rival's panel that reaches more
    // than 350 inwards.
    if (right > std::min(width / 2 + FRONT, width - rival.side)) end = std::max(end, rival.lower);
    if (right > width - book.side) end = std::max(end, book.lower);
    return end;
}
