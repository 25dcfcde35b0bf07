/*
 * Projects a point of the 3D world onto the 2D screen and puts the object there, on being shown
 * and after each frame. The point comes from a fixed place, else from a held one, else from the
 * living target; the projection is a function shared by all and set from outside. Until it is set
 * nothing is placed.
 */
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

void Follow::Hold(bool isHeld) {
    if (!isHeld) held_.reset();
    // A second Hold keeps the place of the first; without a target there is nothing to hold.
    if (!isHeld || held_ || !target) return;
    held_ = {target->WorldPosition(), (foot_ ? foot_ : target)->WorldPosition()};
    Settle();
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
    const int layer = point_ || !target ? 0 : target->Layer();
    // A fixed or held point needs no target, so it stays even when the target is hidden or gone.
    const bool isThere = point_ || held_ || (target && target->IsShown());
    const bool isAhead = isThere && projection &&
                         projection(point_  ? *point_
                                    : held_ ? held_->target
                                            : target->WorldPosition(),
                                    layer, place);
    visible_ = isAhead && Screen::World().Contains(place);
    // The two flags are equal exactly when the alpha is out of date: hidden but visible, or shown
    // but unseen. So it is written only on a change.
    if (hideWhenUnseen && isHidden_ == visible_) {
        isHidden_ = !visible_;
        auto* widget = Owner().Get<Widget>();
        (widget ? *widget : Owner().Add<Widget>()).SetAlpha(visible_ ? 1 : 0);
    }
    // What is seen anyway would jump once its place comes back into the picture.
    if (!(hideWhenUnseen ? visible_ : isAhead)) return;
    const Vec3 foot = held_ ? held_->foot : foot_ ? foot_->WorldPosition() : Vec3(0);
    // The foot gives only x, the height remains that of the target. If the foot cannot be
    // projected, the target's x stands.
    if (Vec2 below; (held_ || foot_) && projection(foot, layer, below)) place.x = below.x;
    place += offset * Screen::UNITS_PER_PIXEL;
    // The object's own z is kept, as the projection knows only x and y.
    Owner().SetWorldPosition({place, Owner().WorldPosition().z});
}
