#include "screens/growth/reveal/suspense.h"

#include "engine/toolkit/widget/panel.h"
#include "engine/toolkit/widget/sprite.h"
#include "engine/tween/tween.h"
#include "ui/notices/toast_message.h"

void Suspense::Begin(PopupCallback next) {
    CallBack = std::move(next);
    StopTweens(Owner());
    _Flash->Owner().SetActive(false);  // of the last one
    _Skip->SetActive(true);
    _Scene->SetActive(true);
    Owner().Get<Panel>()->SetAlpha(1);
    Owner().SetActive(true);
    ToastMessage::secret = &Owner();
}

void Suspense::Close() {
    const bool isVanishing = _Flash->Owner().ActiveSelf();
    if (BlockTouch || isVanishing) return;
    Ended();
    const PopupCallback next = std::exchange(CallBack, nullptr);
    next();
    if (Owner().IsShown()) Vanish();
}

// What has come lies below it, and takes no touch before it can be seen.
void Suspense::Vanish() {
    _Flash->Owner().SetActive(true);
    _Scene->SetActive(false);
    Tween(*this)
        .Value(1, 0, 0.45f, [this](float alpha) { Owner().Get<Panel>()->SetAlpha(alpha); })
        .Ease(Ease::OutQuad)
        .Then({this, [this] { Owner().SetActive(false); }});
}

void Suspense::BtnSkip() {
    RealeseBlock();
    Close();
}

void Suspense::Abandon() {
    Ended();
    CallBack = nullptr;
    StopTweens(Owner());
    Owner().SetActive(false);
}
