#pragma once

#include "engine/sound/cues.h"
#include "engine/toolkit/tween/tweens.h"

class Object;

// On the window of a popup: how it jumps in, past its size by 6 % of it.
class PopupJump : public TweenScale {
public:
    PopupJump();
    FIELDS_OF(PopupJump, TweenScale)
};

// What every popup does when it opens and when it begins to close, `fade` being the tween of its frame. It
// makes its sound, its window (the child with a TweenScale) jumps in and sinks away, and then the rest of a
// double tap does not reach what lies below. The cover stays until the popup is gone.
void BeginOpening(const Object& popup, ComponentTween* fade, Cue cue = Cue::Open);
void BeginClosing(const Object& popup, ComponentTween* fade);
// One that comes without being asked for: without motion and sound. Whoever taps just then means what was
// there before.
void StandOpen(const Object& popup, ComponentTween* fade);
