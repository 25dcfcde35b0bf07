#include "engine/toolkit/widget/follow.h"

#include "engine/draw/screen.h"
#include "engine/scene/object.h"
#include "engine/toolkit/widget/widget.h"

COMPONENT(Follow)

namespace {

// Filled in while the program starts, so it must not wait for this file's own turn.
Follow::Projection& ProjectionInUse() {
    static Follow::Projection projection;
    return projection;
}

}  // namespace

void Follow::SetProjection(Projection given) {
    ProjectionInUse() = std::move(given);
}

void Follow::SetTarget(Object* target) {
    this->target = target;
}

Object* Follow::Target() const {
    return target.get();
}

void Follow::Shown() {
    Settle();
}

void Follow::AfterFrame() {
    Settle();
}

void Follow::Settle() {
    Vec2 place(0);
    const Projection& projection = ProjectionInUse();
    visible_ = target && target->IsShown() && projection &&
               projection(target->WorldPosition(), target->Layer(), place) && Screen::World().Contains(place);
    if (hideWhenUnseen && isHidden_ == visible_) {
        isHidden_ = !visible_;
        if (auto* widget = Owner().Get<Widget>()) widget->SetAlpha(visible_ ? 1 : 0);
    }
    if (!visible_) return;
    place += offset * Screen::UNITS_PER_PIXEL;
    Owner().SetWorldPosition({place, Owner().WorldPosition().z});
}
