#include "engine/toolkit/touch/button.h"

#include "engine/scene/object.h"
#include "engine/toolkit/widget/sprite.h"

COMPONENT(Button)

void Button::Created() {
    if (!interactive) ShowInteractive();
}

// A button that was switched off under the finger no longer hears the release.
void Button::Hidden() {
    if (pressed_) ShowPressed(false);
    TouchArea::Hidden();
}

void Button::SetInteractive(bool interactive) {
    if (this->interactive == interactive) return;
    this->interactive = interactive;
    ShowInteractive();
}

void Button::ShowInteractive() {
    auto* widget = Owner().Get<Widget>();
    if (!widget) return;
    if (!interactive) color_ = widget->GetColor();
    widget->SetColor(interactive ? color_ : disabledColor);
}

void Button::OnTouchPress(bool down) {
    if (!interactive) Touch::Current().isClick = false;
    if (pressed_ != down && (interactive || !down)) ShowPressed(down);
}

void Button::ShowPressed(bool down) {
    pressed_ = down;
    if (down) scale_ = Owner().Scale();
    Owner().SetScale(down ? scale_ * pressedScale : scale_);

    auto* sprite = Owner().Get<Sprite>();
    if (!sprite || !sprite->GetAtlas()) return;
    if (!down) {
        if (!sprite_.empty()) sprite->SetSpriteName(std::exchange(sprite_, ""));
    } else if (std::string pressed = sprite->SpriteName() + "_down"; sprite->GetAtlas()->Has(pressed)) {
        sprite_ = sprite->SpriteName();
        sprite->SetSpriteName(std::move(pressed));
    }
}
