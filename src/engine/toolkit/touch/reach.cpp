/*
 * Finds the touch area that a finger means. AreaAt() measures every area with ReachedAt(), keeps
 * the topmost one directly under the finger and collects the buttons within reach; IsMeantBefore()
 * then decides which of these may replace the topmost, and the nearest centre wins. Panels have to
 * be put in order first, because the measuring reads their depth and place. ReachOf() answers the
 * reverse question for one area, without regard to what lies above it.
 */
#include "engine/toolkit/touch/reach.h"

#include <tuple>

#include "engine/draw/screen.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/toolkit.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/panel.h"

namespace {

constexpr float LEAST_SIZE = 80;  // of a button, layout pixels
constexpr float LARGE = 2 * LEAST_SIZE;

// Lists the ancestors of both up to the root, strips those they share and compares the child
// indices where the branches part. An object comes later than its own ancestors: if `b` holds `a`,
// only the list of `b` runs empty and the answer is true.
bool ComesLater(const Object& a, const Object& b) {
    std::vector<const Object*> toA, toB;
    for (const Object* each = &a; each; each = each->Parent()) toA.push_back(each);
    for (const Object* each = &b; each; each = each->Parent()) toB.push_back(each);
    while (!toA.empty() && !toB.empty() && toA.back() == toB.back()) toA.pop_back(), toB.pop_back();
    if (toA.empty() || toB.empty()) return toB.empty();
    return toA.back()->ChildIndex() > toB.back()->ChildIndex();
}

// How an area lies to a finger.
struct Reached {
    TouchArea* area = nullptr;  // null: out of reach
    int panelDepth = 0, panelPlace = 0, depth = 0;
    bool isOnIt = false;  // else only near it
    float distance = 0;   // to its centre, layout pixels

    bool IsAbove(const Reached& other) const {
        auto order = [](const Reached& h) { return std::tie(h.panelDepth, h.panelPlace, h.depth); };
        // Anything beats an empty `other`. Then the depth of the panel counts before its place,
        // and that before the depth of the area; the scene order decides only when all three are
        // equal.
        if (!other.area || order(*this) != order(other)) return !other.area || order(*this) > order(other);
        return ComesLater(area->Owner(), other.area->Owner());
    }
};

bool IsShut(const Object& object) {
    const auto* gate = object.GetAbove<TouchGate>();
    return gate && !gate->TakesTouches();
}

Reached ReachedAt(TouchArea& area, Vec2 place) {
    const Object& object = area.Owner();
    const Panel* panel = object.GetAbove<Panel>();
    if (!panel || panel->IsInWorld()) return {};

    const Rect rect = area.TouchRect();
    const Vec2 finger = PointOn(object, place);
    const bool isOnIt = rect.Contains(finger);
    if (!isOnIt && !area.IsButton()) return {};
    const Mat4& matrix = object.WorldMatrix();
    // The lengths of the first two matrix columns are the object's scale, so distances of
    // differently scaled objects can be compared.
    const Vec2 way = glm::abs(finger - rect.Centre()) *
                     Vec2(glm::length(Vec3(matrix[0])), glm::length(Vec3(matrix[1]))) /
                     Screen::UNITS_PER_PIXEL;
    if (!isOnIt) {
        const Vec2 beyond = glm::max(glm::abs(finger - rect.Centre()) - rect.Size() / 2.0f, Vec2(0));
        // Each axis is checked only where the finger is past the edge. A button 40 pixels wide on
        // the screen is reached up to 40 from its centre, 20 beside its edge; one 120 wide gains
        // nothing, as its edge is already 60 away.
        if ((beyond.x > 0 && way.x > LEAST_SIZE / 2) || (beyond.y > 0 && way.y > LEAST_SIZE / 2)) return {};
    }

    const std::optional<Rect> clip = panel->Content().Clip();
    // The clip is compared with the point on the screen, not with `finger`, which is in the
    // object's own pixels.
    if ((clip && !clip->Contains(place)) || AlphaAt(object) <= 0 || IsShut(object)) return {};
    return {
        &area,           panel->Content().ShownDepth(), panel->Content().Place(), area.TouchDepth(), isOnIt,
        glm::length(way)};
}

// An object also holds itself; a null `part` is held by nobody.
bool Holds(const Object& whole, const Object* part) {
    while (part && part != &whole) part = part->Parent();
    return part;
}

// What buttons stand on: there they reach as far as they can.
bool IsGround(const TouchArea& area) {
    // Both sides must exceed 160 pixels: a strip of 600 by 100 is no ground unless the area says
    // so itself.
    const Vec2 size = area.TouchRect().Size();
    return area.IsGround() || (!area.IsButton() && size.x > LARGE && size.y > LARGE);
}

// Whether a button within reach is meant rather than the topmost area under the finger.
bool IsMeantBefore(const Reached& button, const Reached& top) {
    if (!top.area) return true;
    const bool isNearer = button.distance < top.distance;
    // Ground gives way to a button above it at once. Any other area does so only if the button
    // belongs to its own object or one below it and has the nearer centre.
    if (button.IsAbove(top))
        return IsGround(*top.area) || (isNearer && Holds(top.area->Owner(), &button.area->Owner()));
    // Two buttons that lie partly on each other.
    return isNearer && button.isOnIt && top.area->IsButton() && button.panelPlace == top.panelPlace &&
           !Holds(button.area->Owner(), &top.area->Owner());
}

}  // namespace

TouchArea* AreaAt(const std::vector<TouchArea*>& areas, Vec2 place, const Object* dragged) {
    Toolkit::Current().OrderPanels();
    Reached top;
    std::vector<Reached> buttons;
    for (TouchArea* area : areas) {
        const Reached reached = ReachedAt(*area, place);
        if (!reached.area || (dragged && Holds(*dragged, &area->Owner()))) continue;
        if (area->IsButton()) buttons.push_back(reached);
        if (reached.isOnIt && reached.IsAbove(top)) top = reached;
    }
    Reached meant;
    for (const Reached& button : buttons)
        if (button.area != top.area && IsMeantBefore(button, top) &&
            (!meant.area || button.distance < meant.distance ||
             (button.distance == meant.distance && button.IsAbove(meant))))
            meant = button;
    // Without a better button the topmost area stays, which may be null.
    return meant.area ? meant.area : top.area;
}

Rect ReachOf(const TouchArea& area) {
    const Object& object = area.Owner();
    const Panel* panel = object.GetAbove<Panel>();
    if (!panel || panel->IsInWorld() || AlphaAt(object) <= 0 || IsShut(object)) return {};
    Rect reach = Placed(Affine::Of(object.WorldMatrix()), area.TouchRect());
    if (area.IsButton())
        reach =
            Rect::Around(reach.Centre(), glm::max(reach.Size(), Vec2(LEAST_SIZE * Screen::UNITS_PER_PIXEL)));
    // Clipped after the enlargement, or the margin of a button at the edge of its panel's clip
    // would stick out of it.
    const std::optional<Rect> clip = panel->Content().Clip();
    return clip ? reach.Within(*clip) : reach;
}
