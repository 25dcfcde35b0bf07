#pragma once

#include <string>

#include "core/notices.h"
#include "ui/pieces/window/popup.h"
#include "ui/popup/asked_about.h"

class Label;

// A popup with a title, a message and buttons. Texts are shown as they are given.
//
// The callback of a button runs first, then the popup begins to close. From then on its buttons do nothing,
// and `hide` is told, once per showing. A callback that shows the same popup again keeps it open.
class PopupBase : public Popup {
public:
    virtual void Show(const std::string& title, const std::string& content, PopupCallback ok = {},
                      PopupCallback cancel = {}, PopupCallback hide = {});
    void Hide() { Close(); }
    // Before Show, each time: what the question is about. None: only words.
    void ShowAbout(Subjects subjects);
    // Many a message is titled like its button. Where that reads oddly, the language has a title of its own.
    static std::string TitleOf(const std::string& title);
    void OnTweenComplete() override;
    virtual void ShowButtons() {}
    virtual void HideButtons() {}

    void Created() override;

protected:
    void Closed() override;
    // What every button does.
    void Press(PopupCallback callback);

    Ref<Label> _Title;
    Ref<Label> _Content;
    Ref<AskedAbout> _About;
    PopupCallback _Callback;
    PopupCallback _HideCallback;
    PopupCallback _Cancel_callback;

private:
    int showing_ = 0;  // grows with every Show

    FIELDS_OF(PopupBase, Popup, OPTIONAL(_Title), OPTIONAL(_Content), OPTIONAL(_About))
};

// Its button is there only while it is fully open.
class PopupOk : public PopupBase {
public:
    void ShowButtons() override;
    void HideButtons() override;

private:
    void OnOk() { Press(_Callback); }

    Ref<Object> _OkBtn;

    FIELDS_OF(PopupOk, PopupBase, _OkBtn)
    ACTIONS_OF(PopupOk, PopupBase, OnOk)
};

class PopupOkCancel : public PopupBase {
private:
    void OnOk() { Press(_Callback); }
    void OnCancel() { Press(_Cancel_callback); }

    ACTIONS_OF(PopupOkCancel, PopupBase, OnOk, OnCancel)
};
