#pragma once

#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/component.h"
#include "engine/scene/event_source.h"
#include "engine/tween/ease.h"

// A change over time that is laid out beside what it changes: the opening of a popup, a slide, a pulse.
// It can be played either way and turned round at any moment; it then goes on from where it is.
class ComponentTween : public Component, public EventSource {
public:
    enum class Repeat { Once, Loop, PingPong };

    // Told at the end of every run, in either direction, also of one of no length; never for a run that was
    // stopped or turned round.
    Event<> finished;

    void PlayForward() { Play(true); }
    void PlayReverse() { Play(false); }
    void Play(bool forward);
    // Back to the start of its run. One that plays goes on from there.
    void ResetToStart();
    void Stop();
    bool IsPlaying() const { return playing_; }
    bool IsForward() const { return forward_; }
    // From 0 (from) to 1 (to), before easing.
    float Progress() const { return progress_; }
    void SetProgress(float progress);

    float Duration() const { return duration; }
    void SetDuration(float seconds) { duration = seconds; }

    bool Listen(std::string_view event, Callback<void(const EventArgs&)> listener) override;
    void Shown() override;
    // One step of the way; once per frame.
    void Advance();

protected:
    virtual void Apply(float share) = 0;

    float duration = 0.3f;
    float delay = 0;
    Ease ease = Ease::Linear;
    float beyond = BACK_BEYOND;  // how far Back goes past the end, as a share of the way
    Repeat repeat = Repeat::Once;
    bool playOnShow = false;  // from the start, each time it is shown
    bool unscaled = false;    // goes on while the game's time stands still

private:
    float progress_ = 0;
    float waited_ = 0;
    friend class Toolkit;
    bool playing_ = false;
    bool isMoved_ = false;  // by the toolkit
    bool forward_ = true;

public:
    FIELD_MARKS({.field = "duration", .least = 0}, {.field = "delay", .least = 0})
    FIELDS(ComponentTween, duration, delay, ease, beyond, repeat, playOnShow, unscaled)
};
ENUM_NAMES(ComponentTween::Repeat, Once, Loop, PingPong)
