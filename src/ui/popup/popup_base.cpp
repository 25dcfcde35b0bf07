#include "ui/popup/popup_base.h"

#include "engine/scene/object.h"
#include "engine/toolkit/tween/component_tween.h"
#include "engine/toolkit/widget/label.h"
#include "ui/notices/popup_motion.h"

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
    BeginOpening(Owner(), _Tween.get(), OpeningCue());
}

void PopupBase::Hide() {
    if (!IsOpen()) return;
    state_ = State::Closing;
    _Callback = nullptr;
    HideButtons();
    BeginClosing(Owner(), _Tween.get());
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
