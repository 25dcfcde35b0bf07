#pragma once

#include "engine/toolkit/touch/touch.h"

class Sprite;

// A gauge from 0 to 1. Its foreground is a sprite: filled when that one has a fill direction, else made
// as wide (or high) as the value says, from its laid-out size.
class ProgressBar : public Component, public EventSource {
public:
    Event<float> change;

    float Value() const { return value; }
    // Limited to 0..1. With `notify` listeners are always told, also when nothing changed.
    void Set(float value, bool notify = true);
    void SetForeground(Sprite* sprite);

    bool Listen(std::string_view event, Callback<void(const EventArgs&)> listener) override;
    void Created() override;

protected:
    virtual void ShowValue();

    float value = 1;
    Ref<Sprite> foreground;
    bool vertical = false;
    Vec2 fullSize_{0};

public:
    FIELDS(ProgressBar, value, OPTIONAL(foreground), vertical)
};

// A progress bar that can be dragged. It needs a touch area (it adds one) and may have a thumb.
class Slider : public ProgressBar, public TouchListener {
public:
    Event<> dragFinished;

    bool Listen(std::string_view event, Callback<void(const EventArgs&)> listener) override;
    void Created() override;
    void OnTouchPress(bool down) override;
    void OnTouchDrag(Vec2 delta) override;

protected:
    void ShowValue() override;

private:
    void FollowTouch();
    Rect Track() const;

    Ref<Object> thumb;
    int steps = 0;  // number of places it can stand at; 0: any

public:
    FIELDS_OF(Slider, ProgressBar, thumb, steps)
};
