/*
 * Moves a popup by two tweens: `fade`, which belongs to its frame, and the TweenScale on one of
 * its children, the window. Opening plays both forward, and closing plays the fade back while a
 * separate, shorter tween shrinks the window. StandOpen puts both at their end at once. Either
 * tween may be missing.
 */
#include "ui/pieces/window/popup_motion.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/tween/tween.h"
#include "ui/pieces/stage/popup_stage.h"

COMPONENT(PopupJump)

namespace {
constexpr float CLOSING_SECONDS = 0.14f;
constexpr float CLOSED_SIZE = 0.92f;

TweenScale* WindowOf(const Object& popup, const ComponentTween* fade) {
    for (const Object* child : popup.Children())
        if (auto* size = child->Get<TweenScale>(); size && size != fade) return size;
    return nullptr;
}
}  // namespace

PopupJump::PopupJump() {
    constexpr float SMALL = 0.85f, PAST_SIZE = 0.06f;
    from = {SMALL, SMALL, 1};
    duration = 0.22f;
    ease = Ease::OutBack;
    // The overshoot is a share of the way from 0.85 to 1: 0.06 / 0.15 = 0.4.
    beyond = PAST_SIZE / (1 - SMALL);
    playOnShow = unscaled = true;
}

void BeginOpening(const Object& popup, ComponentTween* fade, Cue cue) {
    PlayCue(cue);
    // One that was open, or closing, begins anew: this is another question.
    if (TweenScale* size = WindowOf(popup, fade)) {
        // A shrinking that BeginClosing started would otherwise go on and work against the jump.
        StopTweens(size->Owner());
        size->ResetToStart();
        size->PlayForward();
    }
    // The fade starts from the greater of its own progress and the presence before: with 0.3 and
    // 0.8, from 0.8, so the cover does not flash.
    if (!fade) return;
    // The stage stays where one popup follows another.
    fade->SetProgress(std::max(fade->Progress(), PopupStage::PresenceBefore(popup)));
    fade->PlayForward();
}

void BeginClosing(const Object& popup, ComponentTween* fade) {
    // Touches rest for as long as the fade runs, but at least for the time of a double tap.
    Touch::Pause(std::max(Touch::DOUBLE_TAP, fade ? fade->Duration() : 0));
    PlayCue(Cue::Close);
    // Without a fade there is no time in which a shrinking window could be seen, as Popup::Close
    // hides the object right away.
    if (TweenScale* size = WindowOf(popup, fade); size && fade) {
        size->Stop();
        Tween(size->Owner()).ScaleTo(CLOSED_SIZE, CLOSING_SECONDS).Ease(Ease::InQuad).Unscaled();
    }
    if (fade) fade->PlayReverse();
}

void StandOpen(const Object& popup, ComponentTween* fade) {
    Touch::Pause();
    TweenScale* size = WindowOf(popup, fade);
    // Ends a shrinking left over from closing, which would change the size again after it is set
    // below.
    if (size) StopTweens(size->Owner());
    for (ComponentTween* tween : {static_cast<ComponentTween*>(size), fade}) {
        if (!tween) continue;
        tween->Stop();
        tween->SetProgress(1);
    }
}
