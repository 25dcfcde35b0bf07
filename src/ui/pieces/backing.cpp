/*
 * Recomputes a widget's size and centre from the label on the parent object, whenever the piece is
 * shown, resized or given another lowest height.
 */
#include "ui/pieces/backing.h"

#include "engine/scene/object.h"
#include "engine/toolkit/widget/label.h"

COMPONENT(Backing)

void Backing::Resized() {
    auto* widget = Owner().Get<Widget>();
    const auto* label = Owner().Parent() ? Owner().Parent()->Get<Label>() : nullptr;
    if (!widget || !label) return;
    const Rect text = label->LocalRect();
    const Vec2 lines = tight ? label->Measure(label->Text()) : label->Size();
    // A text of 100 by 20 with room 16 and 8 gets 132 by 36; a fixed height then overrides both
    // that and the lowest one.
    Vec2 size = glm::max(lines + Vec2(roomX, roomY) * 2.0f, Vec2(least, lowest));
    if (height > 0) size.y = height;
    widget->SetSize(size);
    const Vec3 middle((text.min + text.max) * 0.5f, 0);
    if (Owner().Position() != middle) Owner().SetPosition(middle);
}

Vec2 Backing::Around(const Component& label) {
    const auto* ground = label.Owner().GetBelow<Backing>(true);
    return ground ? Vec2(ground->roomX, ground->roomY) : Vec2(0);
}

void Backing::SetLowest(float height) {
    lowest = height;
    Resized();
}
