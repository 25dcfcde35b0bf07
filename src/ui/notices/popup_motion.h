#pragma once

#include "engine/sound/cues.h"

class ComponentTween;
class Object;

// What every popup does when it opens and when it begins to close, `fade` being the tween of its frame. It
// makes its sound, its window (the child with a TweenScale) jumps in and sinks away, and the rest of a double
// tap neither answers the next question nor reaches what lies below. The cover stays until the popup is gone.
void BeginOpening(const Object& popup, ComponentTween* fade, Cue cue = Cue::Open);
void BeginClosing(const Object& popup, ComponentTween* fade);
// One that is there with its window: without motion and sound, but a double tap on what has led to it ends,
// too.
void StandOpen(const Object& popup, ComponentTween* fade);
