/*
 * Measures the place for details: its height, 0 without a widget, and its horizontal scale against
 * another object, where 0.5 against 0.25 gives 2.
 */
#include "ui/items/tooltip/detail_place.h"

#include "engine/scene/object.h"

COMPONENT(DetailPlace)

float DetailPlace::Height() const {
    const auto* widget = Owner().Get<Widget>();
    return widget ? widget->Height() : 0;
}

float DetailPlace::ScaleAgainst(const Object& other) const {
    const float own = Owner().WorldMatrix()[0].x, others = other.WorldMatrix()[0].x;
    return others != 0 ? own / others : 1;
}
