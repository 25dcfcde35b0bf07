/*
 * Shows the state of a button on the object that owns it. A touch arrives in OnTouchPress and goes
 * on to ShowPressed, which swaps the picture at once and lets a tween drive SetShare, where the
 * scale is set. Switching on or off goes through ShowInteractive instead, and a pressed button is
 * put back first, since both ways change the name of the same sprite.
 */
#include "engine/toolkit/touch/button.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/toolkit/widget/sprite.h"

COMPONENT(Button)

namespace {

constexpr float DOWN_SECONDS = 0.06f;
constexpr float BACK_SECONDS = 0.18f;
constexpr float DEPTH = 4;  // that it goes down
// How far it springs past its size when it is let go: a tenth, but large ones no farther than a usual one.
constexpr float SPRINGS = 0.1f, SPRINGS_MOST = 12;

}  // namespace

void Button::Created() {
    if (!interactive) ShowInteractive();
}

// A button that was switched off under the finger no longer hears the release.
void Button::Hidden() {
    // ShowPressed puts picture and children back but also starts the spring, so the tween is
    // stopped after it and the full size is set at once.
    if (pressed_) ShowPressed(false);
    motion_.Stop();
    SetShare(1);
    TouchArea::Hidden();
}

void Button::SetInteractive(bool interactive) {
    if (this->interactive == interactive) return;
    if (!interactive && pressed_) ShowPressed(false);
    this->interactive = interactive;
    ShowInteractive();
    switched();
}

void Button::ShowInteractive() {
    auto* sprite = Owner().Get<Sprite>();
    if (interactive && !onSprite_.empty()) {
        sprite->SetSpriteName(std::exchange(onSprite_, ""));
        return;
    }
    if (!interactive && sprite && sprite->GetAtlas()) {
        const std::string& name = sprite->SpriteName();
        // A name without an underscore is kept whole, so "button" gives "button_off".
        const std::string off = name.substr(0, name.find('_')) + "_off";
        if (sprite->GetAtlas()->Has(off)) {
            onSprite_ = name;
            sprite->SetSpriteName(off);
            return;
        }
    }
    auto* widget = Owner().Get<Widget>();
    if (!widget) return;
    if (!interactive) color_ = widget->GetColor();
    widget->SetColor(interactive ? color_ : disabledColor);
}

void Button::OnTouchPress(bool down) {
    // Fingers reads this flag after it has told the release, so clearing it here prevents the
    // click.
    if (!interactive) Touch::Current().isClick = false;
    if (pressed_ != down && (interactive || !down)) ShowPressed(down);
}

void Button::ShowPressed(bool down) {
    pressed_ = down;
    motion_.Stop();
    const auto setShare = [this](float share) { SetShare(share); };
    motion_ = Tween(*this).Unscaled();
    if (down)
        motion_.Value(share_, pressedScale, DOWN_SECONDS, setShare).Ease(Ease::OutQuad);
    else
        motion_.Value(share_, Springing(), BACK_SECONDS / 2, setShare)
            .Ease(Ease::OutQuad)
            .Value(Springing(), 1, BACK_SECONDS / 2, setShare)
            .Ease(Ease::InOutQuad);
    ShowPicture(down);
}

float Button::Springing() const {
    const Vec2 size = TouchRect().Size();
    // A longest side of 200 gives 12 / 200 = 0.06 and so 1.06; one of 80 would give 0.15 and is
    // held to 1.1. The 1.0f keeps an empty area from dividing by zero.
    return 1 + std::min(SPRINGS, SPRINGS_MOST / std::max({size.x, size.y, 1.0f}));
}

void Button::ShowPicture(bool down) {
    // A child that something else has moved since it was lowered stays where it is now.
    for (const Lowered& each : std::exchange(lowered_, {}))
        if (each.object && each.object->Position() == each.position)
            each.object->SetPosition(each.position + Vec3(0, DEPTH, 0));
    auto* sprite = Owner().Get<Sprite>();
    if (!sprite || !sprite->GetAtlas()) return;
    if (!sprite_.empty()) sprite->SetSpriteName(std::exchange(sprite_, ""));
    std::string pressed = sprite->SpriteName() + "_down";
    if (!down || !sprite->GetAtlas()->Has(pressed)) return;
    sprite_ = sprite->SpriteName();
    sprite->SetSpriteName(std::move(pressed));
    for (Object* child : Owner().Children()) {
        child->SetPosition(child->Position() - Vec3(0, DEPTH, 0));
        lowered_.push_back({child, child->Position()});
    }
}

// Others may change its size meanwhile (a tween of its own, a screen): theirs is then the full one.
void Button::SetShare(float share) {
    if (share == share_) return;
    // With a full size of 2, a share of 0.97 shows 1.94. If the scale is still 1.94 at the next
    // call, 2 remains the full size; another value replaces it.
    if (Owner().Scale() != shownScale_ || share_ == 1) scale_ = Owner().Scale();
    share_ = share;
    shownScale_ = share == 1 ? scale_ : scale_ * share;
    Owner().SetScale(shownScale_);
}
