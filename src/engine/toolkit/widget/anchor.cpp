/*
 * Fits objects to the size of the screen, by place (Anchor), by size (Stretch) or by scale (Fit).
 * Each Settle computes its result from the current screen and what lies above the object, so it
 * can be called again at any time.
 */
#include "engine/toolkit/widget/anchor.h"

#include "engine/draw/screen.h"
#include "engine/scene/object.h"
#include "engine/toolkit/widget/edges.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/panel.h"

COMPONENT(Anchor)
COMPONENT(Fit)
COMPONENT(Stretch)

void Anchor::Settle() {
    const Vec2 edge = PivotPoint(side) * Screen::World().Size();
    const Vec3 now = Owner().WorldPosition();
    if (Vec2(now) != edge) Owner().SetWorldPosition({edge, now.z});
}

void Stretch::Settle() {
    // Pixels below a Fit are smaller than those of the screen.
    const Object* above = Owner().Parent();
    // The length of the matrix's first column is the parent's scale along x: world units per local
    // pixel.
    const float pixel = above ? glm::length(Vec3(above->WorldMatrix()[0])) : Screen::UNITS_PER_PIXEL;
    const Vec2 screen = Screen::World().Size() / std::max(pixel, 1e-6f) + Vec2(extraWidth, extraHeight);
    auto fit = [&](Vec2 size) {
        // The larger ratio covers both sides: a picture of 1000 x 600 on 1600 x 720 grows by 1.6
        // to 1600 x 960. Neither side of the size may be 0.
        if (keepsShape) return size * std::max(screen.x / size.x, screen.y / size.y);
        return Vec2(wide ? screen.x : size.x, high ? screen.y : size.y);
    };
    if (auto* widget = Owner().Get<Widget>()) widget->SetSize(fit(widget->Size()));
    if (auto* panel = Owner().Get<Panel>()) panel->SetViewSize(fit(panel->ViewSize()));
}

void Fit::Settle() {
    const Room* room = Owner().GetAbove<Room>();
    // The Room's scale is divided out, since it already acts on this object. With 960 of 1280
    // pixels both are 0.75, and the object's own scale stays 1.
    const float isAlready = room ? room->Scale() : 1;
    const float scale = std::min(Screen::LayoutSize().x / width, 1.0f);
    Owner().SetScale(Vec3(scale / isAlready));
    // The new scale is stored before the labels reshape, because they read it for their smallest
    // font size.
    if (std::exchange(scale_, scale) != scale) Label::ReshapeBelow(Owner());
}
