/*
 * Queues messages and shows them in a fixed set of labels. Each frame ShowMessage drops what is
 * over and starts at most one message: as a line where a LinePlace is in sight, otherwise in the
 * first free label, whose tween slides it in, waits, slides it out and frees it through
 * ToastMsgFinish. `isUse_` runs parallel to `_MsgList`. One StepAside moves the whole column,
 * while the tweens move the labels within it.
 */
#include "ui/notices/toast_message.h"

#include <algorithm>

#include "core/notices.h"
#include "core/texts/text.h"
#include "engine/draw/screen.h"
#include "engine/scene/object.h"
#include "engine/sound/cues.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/widget/panel.h"
#include "engine/tween/tween.h"
#include "ui/notices/line_text.h"
#include "ui/pieces/backing.h"
#include "ui/pieces/label_localize.h"

COMPONENT(ToastMessage)

namespace {
constexpr float EDGE = 66;  // free beside the paper, so that it lies within a window and not over its edge
constexpr float GAP = 44;   // between two texts
constexpr float SLIDE_SECONDS = 0.2f;
constexpr float STAY_SECONDS = 2;

// Callers choose colours for dark grounds; white means none in particular.
Color OnPaper(const Color& color) {
    constexpr float DARKER = 0.7f;
    // At 0.7 white would be a pale grey, so it gets a dark colour instead; (1, 0.8, 0) becomes
    // (0.7, 0.56, 0).
    if (color.r + color.g + color.b > 2.9f) return {0x3A / 255.0f, 0x24 / 255.0f, 0x10 / 255.0f, 1};
    return {color.r * DARKER, color.g * DARKER, color.b * DARKER, color.a};
}
}  // namespace

void ToastMessage::Created() {
    isUse_.resize(_MsgList.size());
    // Kept from before the column steps aside, as Begin and Covered need the unmoved place.
    home_ = Owner().Position();
    if (!_MsgList.empty()) paper_ = Backing::Around(*_MsgList[0]);
    current_ = this;
}

bool ToastMessage::Hides(const Rect& place) {
    if (!current_) return false;
    const float paper = current_->paper_.x * Screen::UNITS_PER_PIXEL;
    return std::ranges::any_of(current_->_MsgList, [&](const Ref<UILabelLocalize>& each) {
        if (!each->Owner().IsShown()) return false;
        const Rect text = PlaceOnScreen(*each);
        return !Rect{text.min - paper, text.max + paper}.Within(place).IsEmpty();
    });
}

void ToastMessage::Frame() {
    ShowMessage();
    // Nobody sees one that is cut off by the screen's edge.
    for (const Ref<UILabelLocalize>& each : _MsgList)
        each->SetAlpha(std::clamp(1 - (each->Owner().Position().x + paper_.x) / EDGE, 0.0f, 1.0f));
    if (std::ranges::count(isUse_, true) > 0) aside_.LookAgain(Covered());
}

void ToastMessage::AddMessage(const std::string& text, const Color& color, Callback<bool()> isOver) {
    msgQueue_.push_back({text, color, std::move(isOver)});
}

void ToastMessage::ShowMessage() {
    std::erase_if(msgQueue_, [](const MessageValue& each) { return each.isOver(); });
    const LinePlace* place = LinePlace::Current();
    const auto free = std::find(isUse_.begin(), isUse_.end(), false);
    if (msgQueue_.empty() || (place ? place->IsTaken() : free == isUse_.end()) ||
        (secret && secret->IsShown()))
        return;
    // With a line place `free` may be the end; the index is not used then, as that case returns
    // first.
    const size_t idx = static_cast<size_t>(free - isUse_.begin());
    const MessageValue message = std::move(msgQueue_.front());
    msgQueue_.pop_front();
    PlayCue(Cue::Open);
    if (place) return Notices::ShowLine(DisplayText(message.text), message.color);

    UILabelLocalize* label = _MsgList[idx].get();
    if (!label) return;
    label->SetText(message.text);
    WrapIfWide(*label);
    label->SetColor(OnPaper(message.color));
    label->Owner().SetActive(true);
    // Width 200 and paper 20 give 200 + 40 + 66 = 306; the label slides from there to -20.
    const float outside = label->Width() + 2 * paper_.x + EDGE;
    float top = 0;
    // Placed by its neighbour, in use or not: under a first text 30 high it lies at 0 - 30 - 44 =
    // -74.
    if (const UILabelLocalize* above = idx > 0 ? _MsgList[idx - 1].get() : nullptr)
        top = above->Owner().Position().y - above->Height() - GAP;
    label->Owner().SetPosition({outside, top, 0});
    *free = true;
    // Only the first of them looks for a way; later ones join it. The position is set before, as
    // Covered reads it.
    if (std::ranges::count(isUse_, true) == 1) aside_.Begin(Owner(), home_, Covered());
    Tween(*label)
        .MoveLocalX(-paper_.x, SLIDE_SECONDS)
        .Ease(Ease::OutCubic)
        .Wait(STAY_SECONDS)
        .MoveLocalX(outside, SLIDE_SECONDS)
        .Ease(Ease::InCubic)
        .Then({this, [this, idx] { ToastMsgFinish(idx); }})
        .Unscaled();
}

Rect ToastMessage::Covered() const {
    constexpr float SHADOW = 10;  // below it
    Vec2 texts(0);
    // Widest text and lowest edge: 200 by 30 at 0 and 150 by 30 at -74 give 200 by 104.
    for (size_t i = 0; i < _MsgList.size(); ++i)
        if (isUse_[i])
            texts = glm::max(
                texts, {_MsgList[i]->Width(), _MsgList[i]->Height() - _MsgList[i]->Owner().Position().y});
    const Vec2 home(Owner().Parent()->WorldMatrix() * Vec4(home_, 1));
    const Vec2 corner = PointOn(Owner().GetAbove<Panel>()->Owner(), home) + Vec2(0, paper_.y);
    return {corner - texts - 2.0f * paper_ - Vec2(0, SHADOW), corner};
}

void ToastMessage::ToastMsgFinish(size_t idx) {
    isUse_[idx] = false;
    _MsgList[idx]->Owner().SetActive(false);
}
