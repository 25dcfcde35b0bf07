#pragma once

#include <string>

#include "core/notices.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/sound/cues.h"

class ComponentTween;
class Label;

// A window with a title, a message and buttons that opens and closes by a tween. Texts are shown as they
// are given.
//
// The callback of a button runs first, then the popup begins to close. From then on its buttons do nothing,
// and `hide` is told, once per showing. A callback that shows the same popup again keeps it open.
class PopupBase : public Component {
public:
    virtual void Show(const std::string& title, const std::string& content, PopupCallback ok = {},
                      PopupCallback cancel = {}, PopupCallback hide = {});
    // Nothing happens when it is closing or closed already.
    virtual void Hide();
    virtual void OnTweenComplete();
    virtual void ShowButtons() {}
    virtual void HideButtons() {}
    // Shown and not yet closing.
    bool IsOpen() const { return state_ == State::Opening || state_ == State::Open; }

    void Created() override;

protected:
    virtual Cue OpeningCue() const { return Cue::Open; }
    // What every button does.
    void Press(PopupCallback callback);

    Ref<Label> _Title;
    Ref<Label> _Content;
    Ref<ComponentTween> _Tween;
    PopupCallback _Callback;
    PopupCallback _HideCallback;
    PopupCallback _Cancel_callback;

private:
    enum class State { Closed, Opening, Open, Closing };
    State state_ = State::Closed;
    int showing_ = 0;  // grows with every Show

    FIELDS(PopupBase, _Title, _Content, _Tween)
    ACTIONS(PopupBase, OnTweenComplete)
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
