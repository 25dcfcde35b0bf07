#pragma once

#include <vector>

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/toolkit/last_picture.h"
#include "engine/toolkit/tween/tweens.h"
#include "engine/tween/tween.h"

// Nothing large appears in one frame: it fades in when it is shown. It takes touches from the first frame on.
class Arrival : public TweenAlpha {
public:
    Arrival();
    FIELDS_OF(Arrival, TweenAlpha)
};

// Nothing large vanishes in one frame: when its object is hidden, what was seen of it fades and sinks a
// little. For everybody else it is gone at once; the picture takes no touch, and nobody waits for it.
//
// What fills the screen (a window, the town) stays as it is when another such thing comes in its place, and
// lies below until that has covered it. What comes does so by the tweens on its object. What comes back while
// it is still to be seen goes on from there.
class Departure : public Component {
public:
    void Shown() override;
    void Hidden() override;

private:
    void FadeOut();
    void StayBelow(const Departure& next);
    void Forget();

    bool fills = false;
    float sinks = 10;  // layout pixels
    LastPicture picture_;
    float alpha_ = 0;  // of the picture
    Tween motion_;

    FIELDS(Departure, fills, sinks)
};
