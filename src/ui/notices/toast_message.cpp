#include "ui/notices/toast_message.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/sound/cues.h"
#include "engine/tween/tween.h"
#include "ui/pieces/label_localize.h"

COMPONENT(ToastMessage)

namespace {
constexpr float GAP = 22;
constexpr float REST = -4;
constexpr float SLIDE_SECONDS = 0.2f;
constexpr float STAY_SECONDS = 2;
}  // namespace

void ToastMessage::Created() {
    isUse_.resize(_MsgList.size());
}

void ToastMessage::AddMessage(const std::string& text, const Color& color) {
    _MsgQueue.push_back({text, color});
}

void ToastMessage::ShowMessage() {
    const auto free = std::find(isUse_.begin(), isUse_.end(), false);
    if (_MsgQueue.empty() || free == isUse_.end()) return;
    const size_t idx = static_cast<size_t>(free - isUse_.begin());
    const MessageValue message = std::move(_MsgQueue.front());
    _MsgQueue.pop_front();

    UILabelLocalize* label = _MsgList[idx].get();
    if (!label) return;
    label->SetOverflow(Label::Overflow::Grow);
    label->SetText(message.text);
    if (label->Width() > label->Room()) label->SetOverflow(Label::Overflow::Wrap);
    label->SetColor(message.color);
    label->Owner().SetActive(true);
    const float outside = label->Width() + 20;
    label->Owner().SetPosition({outside, -static_cast<float>(idx) * (label->Height() + GAP), 0});
    *free = true;
    PlayCue(Cue::Open);
    Tween(*label)
        .MoveLocalX(REST, SLIDE_SECONDS)
        .Ease(Ease::OutCubic)
        .Wait(STAY_SECONDS)
        .MoveLocalX(outside, SLIDE_SECONDS)
        .Ease(Ease::InCubic)
        .Then({this, [this, idx] { ToastMsgFinish(idx); }})
        .Unscaled();
}

void ToastMessage::ToastMsgFinish(size_t idx) {
    isUse_[idx] = false;
    if (_MsgList[idx]) _MsgList[idx]->Owner().SetActive(false);
}
