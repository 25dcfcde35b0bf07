/*
 * Runs a scene that covers what comes next and hands over to it. Begin stores the callback and
 * fades in; Close ends the scene, calls the callback and fades out through Vanish, while Abandon
 * drops the callback uncalled. BlockTouch holds Close back until it is cleared.
 */
#include "screens/growth/reveal/suspense.h"

#include "engine/toolkit/widget/panel.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/notices/toast_message.h"

namespace {
constexpr float HARDLY_THERE = 0.05f;  // at 0 it would take no touch
}

void Suspense::Begin(PopupCallback next) {
    callback_ = std::move(next);
    StopTweens(Owner());
    _Flash->Owner().SetActive(false);  // of the last one
    _Skip->SetActive(true);
    _Scene->SetActive(true);
    Owner().SetActive(true);
    Fade(HARDLY_THERE, 1, 0.2f);
    ToastMessage::secret = &Owner();
}

void Suspense::Close() {
    const bool isVanishing = _Flash->Owner().ActiveSelf();
    // Vanish turns the flash on, so a second touch during the fade stops here and does not call
    // the emptied callback_.
    if (BlockTouch || isVanishing) return;
    Ended();
    const PopupCallback next = std::exchange(callback_, nullptr);
    next();
    // The callback may have hidden this already, and then there is nothing to fade.
    if (Owner().IsShown()) Vanish();
}

// What has come lies below it, and takes no touch before it can be seen.
void Suspense::Vanish() {
    _Flash->Owner().SetActive(true);
    _Scene->SetActive(false);
    Fade(1, 0, 0.45f).Then({this, [this] { Owner().SetActive(false); }});
}

Tween& Suspense::Fade(float from, float to, float seconds) {
    Panel& panel = *Owner().Get<Panel>();
    panel.SetAlpha(from);
    fade_.Stop();
    fade_ = Tween(*this);
    return fade_.Value(from, to, seconds, [&panel](float alpha) { panel.SetAlpha(alpha); })
        .Ease(Ease::OutQuad);
}

void Suspense::BtnSkip() {
    RealeseBlock();
    Close();
}

void Suspense::Abandon() {
    Ended();
    callback_ = nullptr;
    StopTweens(Owner());
    Owner().SetActive(false);
}
