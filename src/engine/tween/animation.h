#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/component.h"

// Something that happens at a set time of a state: "Action" with a number, "ShowSPEffect" with a text.
struct AnimationEvent {
    float time = 0;  // seconds after the state began
    std::string name;
    int number = 0;
    std::string text;
    FIELDS(AnimationEvent, time, name, number, text)
};

struct AnimationState {
    std::string name;
    float length = 0;  // seconds
    bool loop = false;
    std::vector<AnimationEvent> events;  // in order of time
    FIELDS(AnimationState, name, length, loop, events)
};

// What a model can do, as its content describes it.
struct AnimationSet {
    std::string idle = "idle";
    std::vector<AnimationState> states;
    const AnimationState* Find(std::string_view name) const;
    FIELDS(AnimationSet, idle, states)
};

// Plays the animation states of a model, whether it is drawn or not. A state that does not loop falls
// back to idle at its end. It stands still while its object is hidden or it is disabled itself; disabled
// inside `left`, it keeps the last moment of the state that has just ended.
class Animator : public Component {
public:
    // Starts with idle.
    void SetAnimations(std::shared_ptr<const AnimationSet> animations);
    const AnimationSet* Animations() const { return animations_.get(); }

    // Changes to a state at once, or with the next frame; the last request before that frame wins. A
    // loop that already plays goes on, anything else starts from its beginning. False, and nothing
    // changed, when there is no such state.
    bool Play(std::string_view state);
    bool PlayNext(std::string_view state);
    // What the next frame will change to; empty when nothing waits.
    const std::string& Waiting() const { return waiting_; }

    // The state that plays, and how far it is.
    const std::string& Current() const;
    bool IsPlaying(std::string_view state) const { return Current() == state; }
    float Seconds() const { return seconds_; }
    float Share() const;  // 0 to 1
    // Since the state began, with all its rounds.
    float Age() const { return rounds_ + seconds_; }
    // Another number for each state that begins, and for one that begins anew.
    unsigned Begun() const { return begun_; }

    // A state has ended or was replaced by another one. Inside the call it still is the current one.
    Event<const std::string&> left;
    Event<const AnimationEvent&> happened;

    void Shown() override;
    void Hidden() override;
    // What each frame does.
    void Advance(float seconds);

private:
    // Tells once that the current state is over. False when the listener has begun another one.
    bool Leave();
    void Begin(const AnimationState* state);
    // Goes on to this second of the state. False when a listener has changed the state or stopped us.
    bool Reach(float seconds);

    std::shared_ptr<const AnimationSet> animations_;
    const AnimationState* state_ = nullptr;
    std::string waiting_;
    float seconds_ = 0;
    float rounds_ = 0;  // seconds of those that are over
    size_t nextEvent_ = 0;
    unsigned begun_ = 0;  // states so far
    bool over_ = false;
};
