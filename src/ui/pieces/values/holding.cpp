#include "ui/pieces/values/holding.h"

#include <algorithm>
#include <array>
#include <utility>

#include "engine/time/clock.h"

namespace {
constexpr std::array INTERVALS = {0.3f, 0.2f, 0.1f};
constexpr float UNTIL_FASTER = 2;  // seconds
}  // namespace

void Holding::Press(bool down) {
    *this = {};
    isPressed_ = isNew_ = down;
}

bool Holding::IsStepDue() {
    // The time of the frame in which it was pressed went by before that.
    if (!isPressed_ || std::exchange(isNew_, false)) return false;
    sinceStep_ += Time::UnscaledDelta();
    sincePress_ += Time::UnscaledDelta();
    const bool isDue = sinceStep_ > INTERVALS[interval_];
    if (isDue) sinceStep_ = 0;
    if (sincePress_ > UNTIL_FASTER) interval_ = std::min(interval_ + 1, INTERVALS.size() - 1);
    return isDue;
}
