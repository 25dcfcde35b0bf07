#pragma once

#include "engine/maths.h"
#include "engine/toolkit/tween/component_tween.h"

// What component tweens can change. All act on their own object and the widget, panel or bar on it;
// `from` and `to` may be changed at any time.

class TweenPosition : public ComponentTween {
public:
    Vec3 from{0};
    Vec3 to{0};
    FIELDS_OF(TweenPosition, ComponentTween, from, to)

protected:
    void Apply(float share) override;
};

class TweenScale : public ComponentTween {
public:
    Vec3 from{1};
    Vec3 to{1};
    FIELDS_OF(TweenScale, ComponentTween, from, to)

protected:
    void Apply(float share) override;
};

class TweenAlpha : public ComponentTween {
public:
    float from = 1;
    float to = 1;
    FIELDS_OF(TweenAlpha, ComponentTween, from, to)

protected:
    void Apply(float share) override;
};

// The fill amount of a sprite.
class TweenFill : public ComponentTween {
public:
    float from = 0;
    float to = 1;
    FIELDS_OF(TweenFill, ComponentTween, from, to)

protected:
    void Apply(float share) override;
};

class TweenColor : public ComponentTween {
public:
    Color from;
    Color to;
    FIELDS_OF(TweenColor, ComponentTween, from, to)

protected:
    void Apply(float share) override;
};

// The value of a progress bar or slider.
class TweenSlider : public ComponentTween {
public:
    float from = 0;
    float to = 1;
    FIELDS_OF(TweenSlider, ComponentTween, from, to)

protected:
    void Apply(float share) override;
};

// Width and height of a widget.
class TweenSize : public ComponentTween {
public:
    Vec2 from{100};
    Vec2 to{100};
    FIELDS_OF(TweenSize, ComponentTween, from, to)

protected:
    void Apply(float share) override;
};
