/*
 * Counts idle time after each frame and, at the limit, switches the cameras off and the dark
 * screen on. Apply works in both directions: going to sleep it remembers the cameras it disabled,
 * and on waking it enables just those again. A release or the return event restarts the count
 * while awake. A new instance replaces the former one, and a restart removes it and clears the
 * sleeping state.
 */
#include "core/sleep/sleep_mode.h"

#include "core/at_restart.h"
#include "engine/draw/input.h"
#include "engine/draw/quality.h"
#include "engine/random.h"
#include "engine/scene/object.h"
#include "engine/stage/camera/camera.h"
#include "engine/toolkit/tween/tweens.h"

COMPONENT(SleepMode)

const AtRestart forgetSleep([] {
    if (SleepMode::current) SleepMode::current->Owner().Destroy();
    SleepMode::current = nullptr;
    SleepMode::isSleepMode = Graphics::isResting = false;
});

void SleepMode::Created() {
    if (current) current->Owner().Destroy();
    current = this;
    Owner().MakePersistent();
}

void SleepMode::Started() {
    if (_SleepModeCamera) _SleepModeCamera->SetEnabled(false);
}

void SleepMode::Apply(bool sleeping) {
    Graphics::isResting = sleeping;
    for (Camera* camera : Camera::All()) {
        // Cameras that are already off are not recorded, so a repeated call while asleep adds only
        // new ones, and waking leaves alone those that were off before.
        if (!sleeping || !camera->Enabled() || _SleepModeCamera == camera) continue;
        camera->SetEnabled(false);
        darkened_.emplace_back(camera);
    }
    if (!sleeping)
        for (const Ref<Camera>& camera : std::exchange(darkened_, {}))
            if (camera) camera->SetEnabled(true);
    if (_SleepModeCamera) _SleepModeCamera->SetEnabled(sleeping);
    if (_Main) _Main->SetActive(sleeping);
}

void SleepMode::AfterFrame() {
    if (sleepTime == 0) return;
    if (!isLoading) sleepTime_ += Time::UnscaledDelta();
    const bool isBack = Input::WasHeard(InputEvent::Kind::Return);
    // cameUnseen_ was taken when sleep began: only a sleep that began while hidden ends by itself
    // on return.
    if (isBack && cameUnseen_) OnClickExitSleep();
    if (!isSleepMode && (isBack || Input::WasHeard(InputEvent::Kind::Release))) sleepTime_ = 0;
    if (sleepTime_ >= static_cast<float>(sleepTime)) {
        sleepTime_ = 0;
        if (!isSleepMode) {
            isSleepMode = true;
            cameUnseen_ = Graphics::isHidden;
            Apply(true);
        }
    }
    if (std::exchange(isChangeSleepMode, false) && isSleepMode) Apply(true);
}

void SleepMode::OnClickExitSleep() {
    if (!isSleepMode) return;
    isSleepMode = false;
    Apply(false);
}

void SleepMode::OnTweenFinish() {
    if (!_Tween) return;
    if (!isReverse_ && _Mark)
        _Mark->SetPosition({Random::Range(-100, 100), Random::Range(-100, 100), _Mark->Position().z});
    _Tween->Play(isReverse_);
    isReverse_ = !isReverse_;
}
