/*
 * Switches its own object on or off and chooses with ShowPair between the plain mark and the one
 * with a number.
 */
#include "ui/pieces/values/red_dot.h"

#include "engine/scene/object.h"
#include "engine/toolkit/widget/label.h"
#include "ui/pieces/window/shown.h"

COMPONENT(RedDot)

void RedDot::Set(bool on) {
    Owner().SetActive(on);
    ShowPair({plain, counted}, true);
}

void RedDot::SetCount(int count) {
    constexpr int MOST = 99;
    Owner().SetActive(count > 0);
    ShowPair({plain, counted}, false);
    // 99 is still written out; from 100 on it is "99+".
    number->SetText(count > MOST ? "99+" : std::to_string(count));
}
