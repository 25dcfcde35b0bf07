/*
 * Measures how figures, cards and bare places look from a camera, as a distance from the eye and a
 * rectangle on the screen. The SeenFrom functions make such pictures, Covers compares two of them,
 * and IsFreeSight uses both to judge a place where a creature might stand.
 */
#include "screens/world/walk/sight.h"

#include <algorithm>

#include "battle/look/summoner/summoner_appearance.h"
#include "battle/look/unit_model.h"
#include "engine/scene/object.h"
#include "engine/stage/camera/camera.h"
#include "engine/stage/model/card.h"
#include "engine/toolkit/touch/touch.h"

namespace {

Seen Between(const Vec3& foot, const Vec3& head, const Camera& camera) {
    constexpr float WIDTH = 0.6f;  // of its height
    // The distance holds even when foot or head has no place on the screen and the rectangle is
    // left unset.
    Seen seen{camera.GetEye().Distance(foot)};
    Vec2 low(0), high(0);
    if (!camera.ToScreen(foot, low) || !camera.ToScreen(head, high)) return seen;
    const float half = (high.y - low.y) * WIDTH / 2;
    seen.place = {{low.x - half, low.y}, {low.x + half, high.y}};
    return seen;
}

}  // namespace

bool Seen::Covers(const Seen& other, float part) const {
    const Vec2 shared = place.Within(other.place).Size(), whole = other.place.Size();
    return distance < other.distance && shared.x * shared.y > whole.x * whole.y * part;
}

Seen Seen::AsWideAsHigh() const {
    // For 60 by 100 this adds 20 on each side; a picture wider than high gets narrower, as the
    // value turns negative.
    const Vec2 size = place.Size(), more((size.y - size.x) / 2, 0);
    return {distance, {place.min - more, place.max + more}};
}

Seen SeenFrom(const Camera& camera, const Card& card) {
    const Eye eye = camera.GetEye();
    Card::Corners corners;
    card.Place(corners, eye);
    Seen seen{eye.Distance(card.Owner().WorldPosition())};
    // The first corner may be written before the second one fails, so the rectangle is emptied
    // again.
    if (!camera.ToScreen(corners[0], seen.place.min) || !camera.ToScreen(corners[2], seen.place.max))
        seen.place = {};
    return seen;
}

Seen SeenFrom(const Camera& camera, const UnitModel& figure) {
    return Between(figure.Owner().WorldPosition(), figure.GetHudPos().WorldPosition(), camera);
}

Seen SeenFrom(const Camera& camera, const Vec3& place) {
    constexpr Vec3 HEIGHT{0, 1.2f, 0};
    return Between(place, place + HEIGHT, camera);
}

bool IsFreeSight(const Vec3& place, const std::vector<const UnitModel*>& others) {
    const Camera* camera = Camera::Seeing(0);
    if (!camera) return true;
    const Seen own = SeenFrom(*camera, place);
    return std::ranges::none_of(others, [&](const UnitModel* each) {
        const Seen figure = SeenFrom(*camera, *each);
        // Creatures may be as broad as they are high, while a summoner keeps the narrow picture.
        const Seen other = each->Owner().Get<SummonerAppearance>() ? figure : figure.AsWideAsHigh();
        return other.Covers(own) || own.Covers(other);
    });
}

bool IsBelowControls(const Rect& place) {
    const Vec2 corners[] = {place.min, place.max, {place.min.x, place.max.y}, {place.max.x, place.min.y}};
    // One corner inside one widget is enough.
    return std::ranges::any_of(Touch::OnSeenWidgets(), [&](const Rect& taken) {
        return std::ranges::any_of(corners, [&](Vec2 corner) { return taken.Contains(corner); });
    });
}
