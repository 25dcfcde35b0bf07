#include "ui/notices/toast_message.h"

#include <algorithm>
#include <functional>

#include "core/notices.h"
#include "core/texts/text.h"
#include "engine/scene/object.h"
#include "engine/sound/cues.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/widget/panel.h"
#include "engine/tween/tween.h"
#include "ui/notices/free_room.h"
#include "ui/notices/line_text.h"
#include "ui/pieces/label_localize.h"

COMPONENT(ToastMessage)

namespace {
constexpr float MARGIN = 26;  // of paper beside the text
constexpr float EDGE = 66;    // free beside the paper, so that it lies within a window and not over its edge
constexpr float GAP = 44;     // between two texts
constexpr float SLIDE_SECONDS = 0.2f;
constexpr float STAY_SECONDS = 2;

// Callers choose colours for dark grounds; white means none in particular.
Color OnPaper(const Color& color) {
    constexpr float DARKER = 0.7f;
    if (color.r + color.g + color.b > 2.9f) return {0x3A / 255.0f, 0x24 / 255.0f, 0x10 / 255.0f, 1};
    return {color.r * DARKER, color.g * DARKER, color.b * DARKER, color.a};
}
}  // namespace

void ToastMessage::Created() {
    isUse_.resize(_MsgList.size());
    home_ = Owner().Position();
}

void ToastMessage::AddMessage(const std::string& text, const Color& color) {
    _MsgQueue.push_back({text, color});
}

void ToastMessage::ShowMessage() {
    const LinePlace* place = LinePlace::Current();
    const auto free = std::find(isUse_.begin(), isUse_.end(), false);
    if (_MsgQueue.empty() || (place ? place->IsTaken() : free == isUse_.end()) ||
        (secret && secret->IsShown()))
        return;
    const size_t idx = static_cast<size_t>(free - isUse_.begin());
    const MessageValue message = std::move(_MsgQueue.front());
    _MsgQueue.pop_front();
    PlayCue(Cue::Open);
    if (place) return Notices::ShowLine(DisplayText(message.text), message.color);

    UILabelLocalize* label = _MsgList[idx].get();
    if (!label) return;
    label->SetText(message.text);
    WrapIfWide(*label);
    label->SetColor(OnPaper(message.color));
    label->Owner().SetActive(true);
    if (std::ranges::none_of(isUse_, std::identity())) FindRoom(label->Size());
    const float outside = label->Width() + 2 * MARGIN + EDGE;
    float top = 0;
    if (const UILabelLocalize* above = idx > 0 ? _MsgList[idx - 1].get() : nullptr)
        top = above->Owner().Position().y - above->Height() - GAP;
    label->Owner().SetPosition({outside, top, 0});
    *free = true;
    Tween(*label)
        .MoveLocalX(-MARGIN, SLIDE_SECONDS)
        .Ease(Ease::OutCubic)
        .Wait(STAY_SECONDS)
        .MoveLocalX(outside, SLIDE_SECONDS)
        .Ease(Ease::InCubic)
        .Then({this, [this, idx] { ToastMsgFinish(idx); }})
        .Unscaled();
}

void ToastMessage::FindRoom(Vec2 text) {
    constexpr Vec2 PAPER(MARGIN, 16);
    Owner().SetPosition(home_);
    const Object& screen = Owner().GetAbove<Panel>()->Owner();
    const Vec2 corner = PointOn(screen, Vec2(Owner().WorldPosition())) + Vec2(0, PAPER.y);
    const Vec2 size = text + 2.0f * PAPER;
    const float way = FreeRoom(screen, false).WayAside({corner - size, corner});
    Owner().SetPosition(home_ + Vec3(0, way, 0));
}

void ToastMessage::ToastMsgFinish(size_t idx) {
    isUse_[idx] = false;
    _MsgList[idx]->Owner().SetActive(false);
}
