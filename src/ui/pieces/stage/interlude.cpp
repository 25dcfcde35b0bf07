/*
 * Keeps a closing popup's stage up while a server answer is awaited. AfterFrame compares the popup
 * with the frame before: when it stops being open during a request, Begin holds its alpha tween at
 * the end, and End later plays that backwards. Apart from this, sheet_ fades everything but the
 * stage, also while another open popup lies above on the same page.
 */
#include "ui/pieces/stage/interlude.h"

#include <algorithm>
#include <utility>

#include "engine/scene/object.h"
#include "engine/time/clock.h"
#include "engine/toolkit/tween/tweens.h"
#include "engine/toolkit/widget/panel.h"
#include "net/http_manager.h"
#include "ui/pieces/stage/popup_stage.h"
#include "ui/pieces/window/popup.h"

COMPONENT(Interlude)

namespace {

// Descends only through objects with neither panel nor widget; a nested popup is left alone.
void FadeAllBut(const Object& stage, const Object& parent, float alpha) {
    for (const Object* part : parent.Children()) {
        if (part == &stage || part->Get<Popup>()) continue;
        if (auto* panel = part->Get<Panel>())
            panel->SetAlpha(alpha);
        else if (auto* widget = part->Get<Widget>())
            widget->SetAlpha(alpha);
        else
            FadeAllBut(stage, *part, alpha);
    }
}

}  // namespace

void Interlude::Shown() {
    wasOpen_ = false;
    FadeSheet(1);
}

// A battle has begun meanwhile: afterwards nobody is to find a popup there that cannot be closed.
void Interlude::Hidden() {
    if (!std::exchange(isPlaying_, false)) return;
    if (auto* popup = Owner().Parent()->Get<Popup>()) popup->Vanish();
}

void Interlude::AfterFrame() {
    constexpr float SHEET_SECONDS = 0.14f;
    constexpr double LONGEST = 1;
    constexpr int FRAMES_TO_OPEN = 3;  // from an answer to its popup, by way of a signal and the popup host
    const Object& frame = *Owner().Parent();
    const auto* popup = frame.Get<Popup>();
    const bool isOpen = popup && popup->IsOpen();
    const bool isAwaited = HttpManager::IsAwaited();
    // A popup opened again drops the interlude without End, which would play its tween backwards.
    if (isOpen) isPlaying_ = false;
    if (std::exchange(wasOpen_, isOpen) && !isOpen && isAwaited) Begin();
    // Once closed, a sheet that has begun to go keeps going, so it does not come back after End.
    const bool goes = isOpen ? Owner().Get<PopupStage>()->IsBelowAnother() : isPlaying_ || sheet_ < 1;
    const float step = Time::UnscaledDelta() / SHEET_SECONDS;
    FadeSheet(std::clamp(sheet_ + (goes ? -step : step), 0.0f, 1.0f));
    if (!isPlaying_) return;
    const double seconds = Time::UnscaledSinceStart() - begun_;
    // Counts frames in a row with nothing awaited: a further request sets it back to 0, the fourth
    // such frame ends the interlude.
    answeredFor_ = isAwaited ? 0 : answeredFor_ + 1;
    if (answeredFor_ > FRAMES_TO_OPEN || seconds > LONGEST || PopupStage::IsOtherOpen(frame)) End();
}

void Interlude::Begin() {
    auto* fade = Owner().Parent()->Get<TweenAlpha>();
    if (!fade) return;
    fade->Stop();
    fade->SetProgress(1);
    isPlaying_ = true;
    begun_ = Time::UnscaledSinceStart();
    answeredFor_ = 0;
}

void Interlude::End() {
    isPlaying_ = false;
    Owner().Parent()->Get<TweenAlpha>()->PlayReverse();
}

void Interlude::FadeSheet(float alpha) {
    if (std::exchange(sheet_, alpha) != alpha) FadeAllBut(Owner(), *Owner().Parent(), alpha);
}
