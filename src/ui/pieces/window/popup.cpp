/*
 * Keeps whether a popup is open and leaves its motion to the functions of popup_motion. `isOpen_`
 * changes as soon as closing begins, while the object stays active until OnTweenComplete.
 */
#include "ui/pieces/window/popup.h"

#include "engine/scene/object.h"
#include "engine/toolkit/touch/touch.h"
#include "ui/pieces/window/popup_motion.h"

COMPONENT(Popup)

void Popup::Open() {
    isOpen_ = true;
    Owner().SetActive(true);
    if (HoldsTouches()) Touch::Pause();
    BeginOpening(Owner(), _Tween.get(), OpeningCue());
    Opened();
}

void Popup::Close() {
    if (!std::exchange(isOpen_, false)) return;
    BeginClosing(Owner(), _Tween.get());
    Closed();
    // Without a tween no end of a motion would come to hide the object.
    if (!_Tween) OnTweenComplete();
}

void Popup::Appear() {
    isOpen_ = true;
    Owner().SetActive(true);
    StandOpen(Owner(), _Tween.get());
    Opened();
}

void Popup::Vanish() {
    const bool wasOpen = std::exchange(isOpen_, false);
    Owner().SetActive(false);
    if (wasOpen) Closed();
}

void Popup::OnTweenComplete() {
    // A popup that was opened again while it closed has `isOpen_` set, and stays.
    if (!isOpen_) Owner().SetActive(false);
}
