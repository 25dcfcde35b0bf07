/*
 * Runs the life of a popup: Show stores texts and callbacks and opens it, Press answers it, and
 * Closed drops what was stored. Buttons stay hidden until the opening tween is complete.
 */
#include "ui/popup/popup_base.h"

#include "core/texts/text.h"
#include "engine/scene/object.h"
#include "engine/toolkit/widget/label.h"

COMPONENT(PopupBase)
COMPONENT(PopupOk)
COMPONENT(PopupOkCancel)

std::string PopupBase::TitleOf(const std::string& title) {
    constexpr const char* OWN = "확인 (제목)";
    if (title != DisplayText("확인")) return title;
    const std::string own = DisplayText(OWN);
    // Getting the key itself back means there is no separate title text, so the given one stays.
    return own == OWN ? title : own;
}

void PopupBase::Created() {
    HideButtons();
}

void PopupBase::Show(const std::string& title, const std::string& content, PopupCallback ok,
                     PopupCallback cancel, PopupCallback hide) {
    ++showing_;
    if (_Title) _Title->SetText(TitleOf(title));
    if (_Content) _Content->SetText(content);
    _Callback = std::move(ok);
    _Cancel_callback = std::move(cancel);
    _HideCallback = std::move(hide);
    Open();
}

void PopupBase::ShowAbout(Subjects subjects) {
    if (_About) _About->Show(std::move(subjects));
}

void PopupBase::Closed() {
    _Callback = nullptr;
    HideButtons();
    // Emptied before it is called, so that a callback which shows this popup again does not lose
    // the new one.
    std::exchange(_HideCallback, nullptr)();
}

void PopupBase::OnTweenComplete() {
    Popup::OnTweenComplete();
    if (IsOpen())
        ShowButtons();
    else if (_Content)
        _Content->SetText("");
}

void PopupBase::Press(PopupCallback callback) {
    if (!IsOpen()) return;
    // The callback may show this same popup again, which raises showing_; hiding it then would
    // close the new question.
    const int showing = showing_;
    callback();
    if (showing == showing_) Hide();
}

void PopupOk::ShowButtons() {
    _OkBtn->SetActive(true);
}

void PopupOk::HideButtons() {
    _OkBtn->SetActive(false);
}
