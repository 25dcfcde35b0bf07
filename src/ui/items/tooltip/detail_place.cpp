#include "ui/items/tooltip/detail_place.h"

#include "engine/draw/screen.h"
#include "engine/scene/object.h"
#include "engine/scene/world.h"

COMPONENT(DetailPlace)

const DetailPlace* DetailPlace::At(const Vec3& position) {
    constexpr float NEAR = 30 * Screen::UNITS_PER_PIXEL;  // the window may still be moving in
    for (const DetailPlace* place : World::Current().FindAll<DetailPlace>())
        if (glm::distance(Vec2(place->Owner().WorldPosition()), Vec2(position)) < NEAR) return place;
    return nullptr;
}

float DetailPlace::Height() const {
    const auto* widget = Owner().Get<Widget>();
    return widget ? widget->Height() : 0;
}

float DetailPlace::ScaleAgainst(const Object& other) const {
    const float own = Owner().WorldMatrix()[0].x, others = other.WorldMatrix()[0].x;
    return others != 0 ? own / others : 1;
}
