/*
 * Moves a progress between 0 and 1 by each frame's time and hands its eased value to Apply, which
 * derived classes implement. Play marks the tween as playing and gives it to the Toolkit; Advance
 * then carries it on until it ends, wraps round or is stopped. The waiting time of the delay is
 * kept apart from the progress, so turning a run round neither waits again nor jumps.
 */
#include "engine/toolkit/tween/component_tween.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/object.h"
#include "engine/time/clock.h"
#include "engine/toolkit/toolkit.h"

void ComponentTween::Play(bool forward) {
    if (!playing_) waited_ = 0;
    forward_ = forward;
    // What is shown now is where it starts, not where the layout left the object.
    Apply(Eased(ease, progress_, beyond));
    playing_ = true;
    Toolkit::Current().Play(*this);
}

void ComponentTween::ResetToStart() {
    waited_ = 0;
    // A run that plays backwards starts at 1. A stopped tween goes to 0, which is why Shown stops
    // it first.
    SetProgress(playing_ && !forward_ ? 1 : 0);
}

void ComponentTween::Stop() {
    playing_ = false;
}

void ComponentTween::SetProgress(float progress) {
    progress_ = std::clamp(progress, 0.0f, 1.0f);
    Apply(Eased(ease, progress_, beyond));
}

void ComponentTween::Shown() {
    if (!playOnShow) return;
    Stop();
    ResetToStart();
    PlayForward();
}

void ComponentTween::Advance() {
    if (!playing_ || !IsRunning()) return;
    float seconds = unscaled ? Time::UnscaledDelta() : Time::Delta();
    if (waited_ < delay) {
        waited_ += seconds;
        if (waited_ < delay) return;
        // Only what is left after the delay counts: with a delay of 0.5, 0.48 waited and a frame
        // of 0.05, the run gets 0.03.
        seconds = waited_ - delay;
        waited_ = delay;
    }
    // At scale 0 nothing passes, and a run of no length has to wait like any other.
    if (!unscaled && Time::Scale() == 0) return;
    const float way = duration > 0 ? seconds / duration : 1;
    progress_ += forward_ ? way : -way;
    const bool isOver = forward_ ? progress_ >= 1 : progress_ <= 0;
    if (!isOver) return Apply(Eased(ease, progress_, beyond));

    if (repeat != Repeat::Once && duration > 0) {
        // What went past the end is carried over, so the rhythm does not depend on the frame rate.
        // Forward at 1.2 the rest is 0.2: Loop goes on at 0.2, PingPong turns round and goes on at
        // 0.8.
        const float rest = std::fmod(forward_ ? progress_ - 1 : -progress_, 1.0f);
        if (repeat == Repeat::PingPong) forward_ = !forward_;
        SetProgress(forward_ ? rest : 1 - rest);
        return;
    }
    // Cleared before the listeners are told, so that one of them can play the tween again, with
    // its delay, and that run is not ended here.
    playing_ = false;
    SetProgress(forward_ ? 1 : 0);
    finished();
}

bool ComponentTween::Listen(std::string_view event, Callback<void(const EventArgs&)> listener) {
    if (event != "finished") return false;
    finished.Add([this, listener] { listener({.sender = &Owner(), .flag = forward_}); });
    return true;
}
