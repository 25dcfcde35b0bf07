#include "ui/pieces/window/popup.h"

#include "engine/scene/object.h"
#include "engine/toolkit/tween/component_tween.h"
#include "ui/notices/popup_motion.h"

COMPONENT(Popup)

void Popup::Open() {
    isOpen_ = true;
    Owner().SetActive(true);
    BeginOpening(Owner(), _Tween.get());
    Opened();
}

void Popup::Close() {
    if (!std::exchange(isOpen_, false)) return;
    Closed();
    BeginClosing(Owner(), _Tween.get());
    if (!_Tween) Owner().SetActive(false);
}

void Popup::OnTweenComplete() {
    if (!isOpen_) Owner().SetActive(false);
}
