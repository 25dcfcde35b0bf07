/*
 * Fades a veil over the camera's picture by moving value_ towards goal_. Start sets the goal,
 * Frame takes one step each time and calls `finished` on arrival, and AfterFrame decides whether
 * the veil is shown at all. Uncovering first passes through IsWaiting.
 */
#include "engine/stage/camera/camera_fade.h"

#include <algorithm>
#include <utility>

#include "engine/draw/gpu/renderer.h"
#include "engine/scene/object.h"
#include "engine/stage/camera/camera.h"
#include "engine/time/clock.h"
#include "engine/toolkit/touch/touch.h"

COMPONENT(CameraFade)

CameraFade::CameraFade() {
    constexpr int BELOW_POPUPS = 9, LAST = 1'000'000;
    cover_.SetDepth(BELOW_POPUPS, LAST);
    cover_.SetShown(false);
}

void CameraFade::Shown() {
    // Holds for the first showing alone; later ones keep the value.
    if (std::exchange(startsCovered, false)) SetValue(1);
}

void CameraFade::SetValue(float value) {
    value_ = std::clamp(value, 0.0f, 1.0f);
    cover_.AddVeil({color.r, color.g, color.b, color.a * value_});
    AfterFrame();  // a scene can change after that of this frame
}

void CameraFade::Start(float goal, Callback<void()> finished) {
    waits_ = goal < value_;
    waited_ = 0;
    since_ = Time::FrameCount();
    goal_ = goal;
    // A fade that is still running is replaced, and its callback is dropped uncalled.
    finished_ = std::move(finished);
    fading_ = true;
}

bool CameraFade::IsWaiting() {
    constexpr float UNSEEN = 0.5f;  // where nothing is drawn for so long, nobody looks
    if (!waits_) return false;
    const Renderer* renderer = Renderer::Current();
    const bool isDrawn = !renderer || renderer->DrawnFrame() >= since_ || waited_ > UNSEEN;
    // The first question is answered with yes, as waited_ is still 0. Once the wait is over, it
    // stays so until the next Start.
    waits_ = waited_ == 0 || !isDrawn || (renderer && renderer->Driver().IsShort());
    waited_ += Time::UnscaledDelta();
    return waits_;
}

void CameraFade::KeepTouches() const {
    constexpr float DARK = 0.5f, MOMENT = 0.05f;
    if (keepsTouches && value_ > DARK && cover_.IsShown() && Cover::InSight().empty()) Touch::Pause(MOMENT);
}

void CameraFade::Frame() {
    KeepTouches();
    if (!fading_ || IsWaiting()) return;
    const float step = duration > 0 ? Time::UnscaledDelta() / duration : 1;
    // With a duration of 0.5 and a frame of 0.1 seconds, a step is 0.2. The last one is cut to
    // what is left, so it does not overshoot.
    SetValue(value_ + std::clamp(goal_ - value_, -step, step));
    if (value_ != goal_) return;
    // Cleared before the call, so that the callback can start the next fade.
    fading_ = false;
    std::exchange(finished_, nullptr)();
}

void CameraFade::AfterFrame() {
    const auto* camera = Owner().Get<Camera>();
    cover_.SetShown(value_ > 0 && camera && camera->IsRunning());
}
