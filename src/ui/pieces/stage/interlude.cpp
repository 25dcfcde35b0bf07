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

void FadeAllBut(const Object& stage, const Object& parent, float alpha) {
    for (const Object* part : parent.Children()) {
        if (part == &stage) continue;
        if (auto* panel = part->Get<Panel>())
            panel->SetAlpha(alpha);
        else if (auto* widget = part->Get<Widget>())
            widget->SetAlpha(alpha);
        else
            FadeAllBut(stage, *part, alpha);
    }
}

}  // namespace

// A scene that was left meanwhile comes back without the popup.
void Interlude::Shown() {
    const Object& frame = *Owner().Parent();
    if (isPlaying_ && !frame.Get<Popup>()->IsOpen()) {
        frame.Get<TweenAlpha>()->SetProgress(0);
        End();
    }
    Reset();
}

void Interlude::Reset() {
    wasOpen_ = isPlaying_ = false;
    FadeSheet(1);
}

void Interlude::AfterFrame() {
    constexpr double SHEET_SECONDS = 0.14, LONGEST = 1;
    constexpr int FRAMES_TO_OPEN = 3;  // from an answer to its popup, by way of a signal and the popup host
    const Object& frame = *Owner().Parent();
    const auto* popup = frame.Get<Popup>();
    const bool isOpen = popup && popup->IsOpen();
    const bool isAwaited = HttpManager::IsAwaited();
    if (isOpen) Reset();
    if (std::exchange(wasOpen_, isOpen) && !isOpen && isAwaited) Begin();
    const double seconds = Time::UnscaledSinceStart() - begun_;
    if (isPlaying_ || sheet_ < 1) FadeSheet(static_cast<float>(std::max(0.0, 1 - seconds / SHEET_SECONDS)));
    if (!isPlaying_) return;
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
