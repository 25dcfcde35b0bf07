/*
 * Steps a number between two limits and shows it in a label. Pressing a button steps once at once,
 * and Frame adds further steps while it is held; both end in Change, which updates the label
 * before it tells the callback.
 */
#include "ui/items/popups/button_counter.h"

#include <algorithm>

#include "engine/log.h"
#include "engine/scene/object.h"
#include "engine/toolkit/widget/label.h"

COMPONENT(ButtonCounter)

void ButtonCounter::InitButtonCounter(int start, int max, ValueChange change) {
    // Otherwise a button still held from the last use would go on stepping the new count.
    Release();
    countMin_ = 1;
    SetMaxCount(max);
    SetStartCount(start);
    valueChangeDelegate_ = std::move(change);
    valueChangeDelegate_(Count);
}

void ButtonCounter::SetMaxCount(int value) {
    if (value < 0) Log::Warning("ButtonCounter Max Value is less than 0!!");
    countMax_ = std::max(value, 0);
}

void ButtonCounter::SetStartCount(int value) {
    Count = value;
    _CountLabel->SetText(std::to_string(Count));
}

void ButtonCounter::BtnMax() {
    Change(countMax_);
}

void ButtonCounter::Step(int way) {
    // Only the limit ahead counts: from 0, with a minimum of 1, plus leads to 1 while minus does
    // nothing.
    if (way > 0 ? Count < countMax_ : Count > countMin_) Change(Count + way);
}

void ButtonCounter::Change(int count) {
    SetStartCount(count);
    valueChangeDelegate_(Count);
}

void ButtonCounter::Press(Holding& button, int way, bool down) {
    button.Press(down);
    if (down) Step(way);
}

void ButtonCounter::Frame() {
    if (plus_.IsStepDue()) Step(1);
    if (minus_.IsStepDue()) Step(-1);
}

void ButtonCounter::Release() {
    plus_ = minus_ = {};
}
