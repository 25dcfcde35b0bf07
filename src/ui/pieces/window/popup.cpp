#include "ui/pieces/window/popup.h"

#include "engine/scene/object.h"
#include "engine/toolkit/tween/component_tween.h"

COMPONENT(Popup)

void Popup::Open() {
    isOpen_ = true;
    Owner().SetActive(true);
    if (_Tween) _Tween->PlayForward();
    Opened();
}

void Popup::Close() {
    if (!std::exchange(isOpen_, false)) return;
    Closed();
    if (_Tween)
        _Tween->PlayReverse();
    else
        Owner().SetActive(false);
}

void Popup::OnTweenComplete() {
    if (!isOpen_) Owner().SetActive(false);
}
