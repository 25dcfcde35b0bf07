#include "engine/toolkit/touch/button.h"

#include "engine/scene/object.h"
#include "engine/toolkit/widget/widget.h"

COMPONENT(Button)

void Button::Created() {
    if (auto* widget = Owner().Get<Widget>()) color_ = widget->GetColor();
    if (!interactive) ShowState();
}

void Button::SetInteractive(bool interactive) {
    if (this->interactive == interactive) return;
    this->interactive = interactive;
    ShowState();
}

void Button::OnTouchPress(bool down) {
    if (!interactive) Touch::Current().isClick = false;
    if (pressed_ == down || (down && !interactive)) return;
    pressed_ = down;
    if (down) {
        scale_ = Owner().Scale();
        if (auto* widget = Owner().Get<Widget>(); widget && interactive) color_ = widget->GetColor();
        Owner().SetScale(scale_ * pressedScale);
    } else {
        Owner().SetScale(scale_);
    }
    ShowState();
}

void Button::ShowState() {
    auto* widget = Owner().Get<Widget>();
    if (!widget) return;
    const Color& by = !interactive ? disabledColor : pressed_ ? pressedColor : Color();
    widget->SetColor({color_.r * by.r, color_.g * by.g, color_.b * by.b, color_.a * by.a});
}
