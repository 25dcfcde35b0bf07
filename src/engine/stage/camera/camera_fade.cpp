#include "engine/stage/camera/camera_fade.h"

#include <algorithm>
#include <utility>

#include "engine/draw/gpu/renderer.h"
#include "engine/scene/object.h"
#include "engine/stage/camera/camera.h"
#include "engine/time/clock.h"

COMPONENT(CameraFade)

void CameraFade::Shown() {
    if (std::exchange(startsCovered, false)) SetValue(1);
}

void CameraFade::SetValue(float value) {
    value_ = std::clamp(value, 0.0f, 1.0f);
    if (auto* camera = Owner().Get<Camera>()) camera->SetCover({color.r, color.g, color.b, color.a * value_});
}

void CameraFade::Start(float goal, Callback<void()> finished) {
    waited_ = 0;
    goal_ = goal;
    finished_ = std::move(finished);
    fading_ = true;
}

bool CameraFade::IsWaiting() {
    constexpr float LONGEST = 2;  // on a device that is very slow with them
    const Renderer* renderer = Renderer::Current();
    // In its first frame nobody has drawn what is to be seen.
    const bool isThere = waited_ > 0 && !(renderer && renderer->Driver().IsShort());
    if (goal_ >= value_ || isThere || waited_ > LONGEST) return false;
    waited_ += Time::UnscaledDelta();
    return true;
}

void CameraFade::Frame() {
    if (!fading_ || IsWaiting()) return;
    const float step = duration > 0 ? Time::UnscaledDelta() / duration : 1;
    SetValue(value_ + std::clamp(goal_ - value_, -step, step));
    if (value_ != goal_) return;
    fading_ = false;
    std::exchange(finished_, nullptr)();
}
