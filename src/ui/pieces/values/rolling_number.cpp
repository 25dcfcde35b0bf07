/*
 * Rolls the label from the number it shows to a new one. Set stores the target at once, so Value
 * is ahead of the label meanwhile, and Write keeps each number shown in `shown_`.
 */
#include "ui/pieces/values/rolling_number.h"

#include "engine/scene/object.h"
#include "engine/sound/cues.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "engine/tween/tween.h"

COMPONENT(RollingNumber)

namespace {
constexpr float ROLL_SECONDS = 0.5f;
constexpr float JUMP = 1.15f;
}  // namespace

void RollingNumber::Set(int64_t value) {
    const bool counts = isSet_ && IsRunning();
    // The same value again must not break off a roll that is under way.
    if (isSet_ && value == value_) return;
    isSet_ = true;
    value_ = value;
    StopTweens(Owner());
    if (!counts) return Write(value);
    // A roll that is interrupted goes on from what is seen: at 150 on the way to 200, a new 300
    // counts from 150.
    const int64_t from = shown_;
    Tween(*this)
        .Value(0, 1, ROLL_SECONDS,
               [this, from](float share) {
                   const auto way = static_cast<double>(value_ - from) * static_cast<double>(share);
                   // The last step takes the value itself, since a large difference may not
                   // survive the way through double exactly.
                   Write(share < 1 ? from + static_cast<int64_t>(way) : value_);
               })
        .Ease(Ease::OutCubic)
        .Unscaled();
    if (!icon) return;
    PlayCue(Cue::Coins);
    StopTweens(*icon);
    Tween(*icon).ScaleTo(JUMP, ROLL_SECONDS / 4).ScaleTo(1, ROLL_SECONDS / 4).Unscaled();
}

void RollingNumber::Write(int64_t shown) {
    shown_ = shown;
    if (auto* label = Owner().Get<Label>()) label->SetText(Format(pattern, shown));
}
