/*
 * Keeps a picture of an object that was hidden, and either fades it out or leaves it below what
 * fills the screen next. Hidden takes the picture and enters itself in `leaving`; Shown drops it
 * and passes its alpha on to the tweens of the object. Either may come first within a frame: Shown
 * goes through `leaving`, and `next` with `cameIn` tells a later Hidden what has come.
 */
#include "ui/pieces/window/departure.h"

#include "engine/scene/object.h"
#include "engine/time/clock.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/toolkit.h"
#include "engine/toolkit/tween/component_tween.h"
#include "engine/toolkit/widget/panel.h"

COMPONENT(Arrival)
COMPONENT(Departure)

namespace {
constexpr float OUT_SECONDS = 0.12f;
constexpr float COVERED_AFTER = 0.2f;  // as long as a window takes to come

std::vector<Ref<Departure>> leaving;
// Comes in the place of those that leave in the same frame.
Ref<Departure> next;
long cameIn = -1;
}  // namespace

Arrival::Arrival() {
    from = 0.05f;
    duration = 0.1f;
    playOnShow = unscaled = true;
}

void Departure::Shown() {
    // Read before Forget, which drops the picture.
    const float seen = picture_.IsThere() ? alpha_ : 0;
    Forget();
    bool isComing = false;
    for (const auto& component : Owner().Components())
        if (auto* tween = dynamic_cast<ComponentTween*>(component.get()); tween && tween->IsPlaying()) {
            // Hidden again at an alpha of 0.4, it comes in from 0.4 and not from nothing. If it
            // was still seen in full, it counts as there already and keeps nothing below it.
            tween->SetProgress(seen);
            isComing = seen < 1;
        }
    if (!fills || !isComing) return;
    next = this;
    cameIn = Time::FrameCount();
    for (const Ref<Departure>& each : leaving)
        if (each && each->fills) each->StayBelow(*this);
}

void Departure::Hidden() {
    picture_.Take(Owner());
    if (!picture_.IsThere()) return;
    leaving.emplace_back(this);
    alpha_ = 1;
    // `next` is not cleared, so the frame number decides whether it is a newcomer.
    const bool isReplaced = fills && next && cameIn == Time::FrameCount();
    isReplaced ? StayBelow(*next) : FadeOut();
}

void Departure::FadeOut() {
    if (fills) picture_.PutAbove();  // its place may be that of the one below now
    // At an alpha of 0.5, with `sinks` at 10, the picture is moved by -5.
    motion_ = Tween(*this)
                  .Value(1, 0, OUT_SECONDS,
                         [this](float alpha) { picture_.Show(alpha_ = alpha, {0, sinks * (alpha - 1)}); })
                  .Then({this, &Departure::Forget})
                  .Unscaled();
}

void Departure::StayBelow(const Departure& next) {
    // The panels are put in order first, so that the depth read next is up to date.
    Toolkit::Current().OrderPanels();
    picture_.PutBelow(next.Owner().GetAbove<Panel>()->Content().ShownDepth());
    // A fade that has begun stops where it is, and the picture waits to be covered.
    motion_.Stop();
    motion_ = Tween(*this).Wait(COVERED_AFTER).Then({this, &Departure::Forget}).Unscaled();
}

void Departure::Forget() {
    motion_.Stop();
    picture_.Drop();
    // References whose component is gone are cleared out along with its own.
    std::erase_if(leaving, [this](const Ref<Departure>& each) { return !each || each.get() == this; });
}
