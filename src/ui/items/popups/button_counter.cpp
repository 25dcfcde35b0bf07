#include "ui/items/popups/button_counter.h"

#include <utility>

#include "engine/log.h"
#include "engine/scene/object.h"
#include "engine/time/clock.h"
#include "engine/toolkit/widget/label.h"

COMPONENT(ButtonCounter)

namespace {
constexpr std::array INTERVALS = {0.3f, 0.2f, 0.1f};
constexpr float PATIENCE = 2;  // seconds until the steps come faster
}  // namespace

void ButtonCounter::InitButtonCounter(int start, int max, ValueChange change) {
    Release();
    _CountMin = 1;
    SetMaxCount(max);
    SetStartCount(start);
    ValueChangeDelegate = std::move(change);
    ValueChangeDelegate(Count);
}

void ButtonCounter::SetMaxCount(int value) {
    if (value < 0) Log::Warning("ButtonCounter Max Value is less than 0!!");
    _CountMax = std::max(value, 0);
}

void ButtonCounter::SetStartCount(int value) {
    Count = value;
    _CountLabel->SetText(std::to_string(Count));
}

void ButtonCounter::BtnMax() {
    Change(_CountMax);
}

void ButtonCounter::Step(int way) {
    if (way > 0 ? Count < _CountMax : Count > _CountMin) Change(Count + way);
}

void ButtonCounter::Change(int count) {
    SetStartCount(count);
    ValueChangeDelegate(Count);
}

void ButtonCounter::Press(Held& button, int way, bool down) {
    button = {.isPressed = down, .isNew = down};
    if (down) Step(way);
}

void ButtonCounter::Frame() {
    Hold(plus_, 1);
    Hold(minus_, -1);
}

void ButtonCounter::Hold(Held& button, int way) {
    // The time of the frame in which it was pressed went by before that.
    if (!button.isPressed || std::exchange(button.isNew, false)) return;
    button.sinceStep += Time::UnscaledDelta();
    button.sincePress += Time::UnscaledDelta();
    if (button.sinceStep > INTERVALS[button.interval]) {
        button.sinceStep = 0;
        Step(way);
    }
    if (button.sincePress > PATIENCE) button.interval = std::min(button.interval + 1, INTERVALS.size() - 1);
}

void ButtonCounter::Release() {
    plus_ = minus_ = {};
}
