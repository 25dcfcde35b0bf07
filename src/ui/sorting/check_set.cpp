/*
 * Sets, clears and looks up marks by the name of their button, and after a press on a single one
 * brings the mark named All in line with the rest.
 */
#include "ui/sorting/check_set.h"

#include "ui/pieces/label_localize.h"

COMPONENT(CheckMark)
COMPONENT(CheckSet)

namespace {
constexpr std::string_view ALL = "All";
}

void CheckMark::Created() {
    if (!text.empty()) label->SetText(text);
}

void CheckSet::Press(std::string_view name) {
    CheckMark* pressed = Find(name);
    if (!pressed) return;
    if (name == ALL) return SetAll(!pressed->IsSet());
    pressed->Set(!pressed->IsSet());
    CheckMark* all = Find(ALL);
    if (!all) return;
    bool areSet = true;
    // All itself is left out, since its mark is still the old one: counted in, an unset All could
    // not become set here.
    for (const CheckMark* each : Checks()) areSet = areSet && (each == all || each->IsSet());
    all->Set(areSet);
}

void CheckSet::SetAll(bool on) {
    for (CheckMark* each : Checks()) each->Set(on);
}

bool CheckSet::IsSet(std::string_view name) const {
    const CheckMark* check = Find(name);
    return check && check->IsSet();
}

CheckMark* CheckSet::Find(std::string_view name) const {
    for (CheckMark* each : Checks())
        if (each->Owner().Name() == name) return each;
    return nullptr;
}
