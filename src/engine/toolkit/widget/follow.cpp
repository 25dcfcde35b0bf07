#include "engine/toolkit/widget/follow.h"

#include "engine/draw/screen.h"
#include "engine/scene/object.h"
#include "engine/toolkit/widget/widget.h"

COMPONENT(Follow)

namespace {

// Given by other files while the program starts, perhaps before this one's own variables are ready.
Follow::Projection& GivenProjection() {
    static Follow::Projection projection;
    return projection;
}

}  // namespace

void Follow::SetProjection(Projection given) {
    GivenProjection() = std::move(given);
}

const Follow::Projection& Follow::GetProjection() {
    return GivenProjection();
}

void Follow::SetTarget(Object* target) {
    this->target = target;
}

void Follow::Shown() {
    Settle();
}

void Follow::AfterFrame() {
    Settle();
}

void Follow::Settle() {
    Vec2 place(0);
    const Projection& projection = GetProjection();
    visible_ = (point_ || (target && target->IsShown())) && projection &&
               projection(point_ ? *point_ : target->WorldPosition(), point_ ? 0 : target->Layer(), place) &&
               Screen::World().Contains(place);
    if (hideWhenUnseen && isHidden_ == visible_) {
        isHidden_ = !visible_;
        auto* widget = Owner().Get<Widget>();
        (widget ? *widget : Owner().Add<Widget>()).SetAlpha(visible_ ? 1 : 0);
    }
    if (!visible_) return;
    if (Vec2 below; foot_ && projection(foot_->WorldPosition(), foot_->Layer(), below)) place.x = below.x;
    place += offset * Screen::UNITS_PER_PIXEL;
    Owner().SetWorldPosition({place, Owner().WorldPosition().z});
}
