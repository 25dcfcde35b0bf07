/*
 * Runs one tween forward and then in reverse over a text; TweenFinish hears the end of both runs
 * and either turns the tween round or leaves.
 */
#include "screens/battlescene/hud/course/wave_banner.h"

#include <utility>

#include "engine/scene/object.h"
#include "engine/toolkit/tween/component_tween.h"
#include "engine/toolkit/widget/label.h"

COMPONENT(WaveBanner)

void WaveBanner::Created() {
    _WaveTween->finished.Add({this, &WaveBanner::TweenFinish});
}

void WaveBanner::Show(const std::string& text, Callback<void()> gone) {
    gone_ = std::move(gone);
    Owner().SetActive(true);
    _WaveText->SetText(text);
    _WaveTween->Stop();
    _WaveTween->ResetToStart();
    _WaveTween->PlayForward();
}

void WaveBanner::TweenFinish() {
    if (_WaveTween->IsForward())
        _WaveTween->PlayReverse();
    else
        Leave();
}

void WaveBanner::Leave() {
    // Taken out before the call: `gone` may show the next word at once, and the callback stored by
    // that Show must stay.
    const auto gone = std::exchange(gone_, nullptr);
    Owner().SetActive(false);
    gone();
}

void WaveBanner::Hide() {
    gone_ = nullptr;
    Owner().SetActive(false);
}
