#include "ui/popup/popup_base.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/sound/cues.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/tween/component_tween.h"
#include "engine/toolkit/widget/label.h"

COMPONENT(PopupBase)
COMPONENT(PopupOk)
COMPONENT(PopupOkCancel)

void PopupBase::Created() {
    HideButtons();
}

void PopupBase::Show(const std::string& title, const std::string& content, PopupCallback ok,
                     PopupCallback cancel, PopupCallback hide) {
    state_ = State::Opening;
    ++showing_;
    if (_Title) _Title->SetText(title);
    if (_Content) _Content->SetText(content);
    _Callback = std::move(ok);
    _Cancel_callback = std::move(cancel);
    _HideCallback = std::move(hide);
    Owner().SetActive(true);
    Touch::Pause();  // also when it was open already: the next question is not answered by a double tap
    PlayCue(Cue::Open);
    if (_Tween) _Tween->PlayForward();
}

void PopupBase::Hide() {
    if (!IsOpen()) return;
    state_ = State::Closing;
    _Callback = nullptr;
    HideButtons();
    Touch::Pause(std::max(Touch::DOUBLE_TAP, _Tween ? _Tween->Duration() : 0));
    PlayCue(Cue::Close);
    if (_Tween) _Tween->PlayReverse();
    std::exchange(_HideCallback, nullptr)();
}

void PopupBase::OnTweenComplete() {
    if (state_ == State::Opening) {
        state_ = State::Open;
        ShowButtons();
    } else if (state_ == State::Closing) {
        state_ = State::Closed;
        if (_Content) _Content->SetText("");
        Owner().SetActive(false);
    }
}

void PopupBase::Press(PopupCallback callback) {
    if (!IsOpen()) return;
    const int showing = showing_;
    callback();
    if (showing == showing_) Hide();
}

void PopupOk::ShowButtons() {
    if (_OkBtn) _OkBtn->SetActive(true);
}

void PopupOk::HideButtons() {
    if (_OkBtn) _OkBtn->SetActive(false);
}
