/*
 * Lays out windows: Room scales itself to the screen, and Edges places a widget or panel by
 * distances from the nearest sized thing above it. Edges first settles the size, from two opposite
 * distances or the present one, and then derives the position from that size and the pivot. What
 * is above must have its size already, as it is read at that moment.
 */
#include "engine/toolkit/widget/edges.h"

#include "engine/draw/screen.h"
#include "engine/scene/world.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/widget/label.h"

COMPONENT(Room)
COMPONENT(Edges)

namespace {

// The nearest thing with a size above an object, in the pixels of the object's parent.
Rect RectAbove(const Object& object) {
    // The sum of the positions passed on the way up. Taking it from the rectangle turns that into
    // the pixels of the object's parent; with nothing sized above, the whole layout screen counts,
    // around 0.
    Vec2 way(0);
    for (const Object* above = object.Parent(); above; above = above->Parent()) {
        const auto* widget = above->Get<Widget>();
        const auto* panel = above->Get<Panel>();
        if (widget || panel) {
            const Rect rect = widget ? widget->LocalRect() : Rect::Around({0, 0}, panel->ViewSize());
            return {rect.min - way, rect.max - way};
        }
        way += Vec2(above->Position());
    }
    return Rect::Around({0, 0}, Screen::LayoutSize());
}

}  // namespace

void Room::Shown() {
    Settle();
    Widget::Shown();
}

void Room::Settle() {
    const Vec2 screen = Screen::LayoutSize();
    const float scale = std::min(screen.x / narrowest, 1.0f);
    Owner().SetScale(Vec3(scale));
    // Dividing by the scale makes the scaled room fill the screen again: 960 x 720 with
    // `narrowest` 1280 gives scale 0.75 and a room of 1280 x 960.
    SetSize(screen / scale);
    if (std::exchange(scale_, scale) != scale) Label::ReshapeBelow(Owner());
}

void Edges::Set(std::optional<float>& edge, float distance) {
    edge = distance;
    Settle();
}

void Edges::Settle() {
    auto* widget = Owner().Get<Widget>();
    auto* panel = Owner().Get<Panel>();
    const Rect room = RectAbove(Owner());
    Vec2 size = widget ? widget->Size() : panel ? panel->ViewSize() : Vec2(0);
    // Distances that together exceed the room give 0, never a negative size.
    if (left && right) size.x = std::max(room.Size().x - *left - *right, 0.0f);
    if (top && bottom) size.y = std::max(room.Size().y - *top - *bottom, 0.0f);
    if (widget && size != widget->Size()) widget->SetSize(size);
    if (panel) panel->SetViewSize(size);
    if (dynamic_cast<ScrollView*>(panel)) return;

    // A text that comes later stands where it would have stood.
    if (const auto* label = dynamic_cast<const Label*>(widget); label && label->Text().empty())
        size.y = label->Measure("0").y;
    // The pivot as a share of the size, counted from the lower left corner.
    const Vec2 point = widget ? PivotPoint(widget->GetPivot()) + 0.5f : Vec2(0.5f);
    Vec3 place = Owner().Position();
    // Left wins if both are given. In a room from -640 to 640, left 196 and right 44 leave a width
    // of 1040; with a centred pivot x is -640 + 196 + 520 = 76. Without either distance x stays as
    // it is.
    if (left || right)
        place.x = (left ? room.min.x + *left : room.max.x - *right - size.x) + point.x * size.x;
    if (top || bottom)
        place.y = (bottom ? room.min.y + *bottom : room.max.y - *top - size.y) + point.y * size.y;
    Owner().SetPosition(place);
}
