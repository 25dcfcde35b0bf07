/*
 * Keeps switches on or off and lets only one of a group stay on. A touch goes through Set(), which
 * updates the marks, switches the others of the group off through their own Set(), and tells
 * `change` last, so that handlers find the group settled.
 */
#include "engine/toolkit/touch/toggle.h"

#include "engine/scene/object.h"

COMPONENT(Toggle)
COMPONENT(ToggleGroup)

namespace {

Toggle* current = nullptr;

}  // namespace

Toggle* Toggle::Current() {
    return current;
}

const std::string& Toggle::Name() const {
    return Owner().Name();
}

void Toggle::Created() {
    ShowState();
}

void Toggle::Started() {
    if (startOn && !isSet_) Set(true);
}

void Toggle::OnTouchClick() {
    const bool isChoice = Owner().GetAbove<ToggleGroup>();
    // Only a toggle that is on, in a group and not allowed to turn off stays as it is and tells
    // `again`.
    !on_ || !isChoice || canTurnOff ? Set(!on_) : again();
}

void Toggle::Set(bool on, bool notify) {
    // Noted before the early return: even a Set(false) that changes nothing keeps `startOn` from
    // being applied later.
    isSet_ = true;
    if (on_ == on) return;
    on_ = on;
    ShowState();
    // Handlers of the others may remove this toggle; the reference is then empty and nothing more
    // is touched.
    Ref<Toggle> self(this);
    if (const ToggleGroup* group = on ? Owner().GetAbove<ToggleGroup>() : nullptr)
        for (Toggle* other : group->Toggles())
            if (other != this) other->Set(false, notify);
    // A handler of the others may have changed this one again, and has told so then.
    if (!notify || !self || on_ != on) return;
    // Changes can nest: if a handler of A sets B, `current` is B meanwhile and A again afterwards.
    Toggle* outer = std::exchange(current, this);
    change(*this);
    current = outer;
}

void Toggle::ShowState() {
    if (mark) mark->SetActive(on_);
    if (offMark) offMark->SetActive(!on_);
}

bool Toggle::Listen(std::string_view event, Callback<void(const EventArgs&)> listener) {
    if (event != "change") return TouchArea::Listen(event, std::move(listener));
    change.Add([listener](Toggle& toggle) {
        listener({.sender = &toggle.Owner(), .flag = toggle.IsOn(), .text = toggle.Name()});
    });
    return true;
}

std::vector<Toggle*> ToggleGroup::Toggles() const {
    std::vector<Toggle*> toggles = Owner().GetAllBelow<Toggle>(true);
    std::erase_if(toggles,
                  [this](const Toggle* toggle) { return toggle->Owner().GetAbove<ToggleGroup>() != this; });
    return toggles;
}

void ToggleGroup::SetAllOff(bool notify) {
    for (Toggle* toggle : Toggles()) toggle->Set(false, notify);
}
