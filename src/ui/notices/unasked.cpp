#include "ui/notices/unasked.h"

#include "engine/scene/object.h"
#include "engine/time/clock.h"
#include "ui/screen_hooks.h"

COMPONENT(Unasked)

namespace {
constexpr float FIRST_MOMENT = 0.4f;  // a finger that is on its way, and somebody who looks up
}

bool Unasked::MayCome(const Object& object) {
    return !ScreenHooks::IsGuided() && !Cover::LiesAbove(object);
}

void Unasked::HoldTouches() {
    Touch::Pause(Touch::WasClicked() ? Touch::DOUBLE_TAP : FIRST_MOMENT);
}

bool Unasked::TakesTouches() const {
    return Time::UnscaledSinceStart() - seenSince_ >= FIRST_MOMENT;
}

void Unasked::Shown() {
    seenSince_ = Time::UnscaledSinceStart();
    covers_ = Cover::Came();
}

void Unasked::Frame() {
    // What came while somebody talked is seen only afterwards; what was seen before can be touched at once.
    // The guide's hand may point at it, though.
    if (!TakesTouches() && !MayCome(Owner()) && !ScreenHooks::IsTouchAwaited())
        seenSince_ = Time::UnscaledSinceStart();
    if (!Cover::HasOpenedSince(covers_)) return;
    covers_ = Cover::Came();
    disturbed();
}
