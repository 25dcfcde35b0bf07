#include "engine/toolkit/widget/anchor.h"

#include "engine/draw/screen.h"
#include "engine/scene/object.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/panel.h"

COMPONENT(Anchor)
COMPONENT(Stretch)

void Anchor::Created() {
    Settle();
}

void Anchor::Shown() {
    Settle();
}

void Anchor::SetSide(Pivot side) {
    this->side = side;
    Settle();
}

void Anchor::Settle() {
    const Vec2 edge = PivotPoint(side) * Screen::World().Size();
    const Vec3 now = Owner().WorldPosition();
    if (Vec2(now) != edge) Owner().SetWorldPosition({edge, now.z});
}

void Stretch::Created() {
    Settle();
}

void Stretch::Shown() {
    Settle();
}

void Stretch::Settle() {
    const Vec2 screen = Screen::LayoutSize() + Vec2(extraWidth, extraHeight);
    auto fit = [&](Vec2 size) { return Vec2(wide ? screen.x : size.x, high ? screen.y : size.y); };
    if (auto* widget = Owner().Get<Widget>()) widget->SetSize(fit(widget->Size()));
    if (auto* panel = Owner().Get<Panel>()) panel->SetViewSize(fit(panel->ViewSize()));
}
