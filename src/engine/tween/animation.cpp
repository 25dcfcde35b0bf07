/*
 * Plays named states of an AnimationSet and reports their events. Shown animators stand in one
 * shared list, which a world step advances by the time passed. Advance moves through the current
 * state by way of Reach, which calls the listeners of events, and goes round again or falls back
 * to idle at the end. A listener may start another state at any moment, so begun_ counts every
 * Begin, and callers compare it before going on.
 */
#include "engine/tween/animation.h"

#include <algorithm>

#include "engine/scene/fault.h"
#include "engine/scene/world/world_step.h"

COMPONENT(Animator)

namespace {

constexpr float SHORTEST_LOOP = 0.001f;  // a shorter one stands still

std::vector<Animator*>& Running() {
    static std::vector<Animator*> running;
    return running;
}

void AdvanceAnimations() {
    float passed = Time::Delta();
    if (passed <= 0) return;
    auto& running = Running();
    // The count is taken beforehand, so animators shown during the pass wait for the next one.
    // Access by index survives growth of the list, and the try inside the loop lets the others go
    // on after a fault.
    for (size_t i = 0, count = running.size(); i < count; ++i) try {
            if (running[i]) running[i]->Advance(passed);
        } catch (...) {
            ReportFault("an animation");
        }
    std::erase(running, nullptr);
}

}  // namespace

const AnimationState* AnimationSet::Find(std::string_view name) const {
    auto found = std::ranges::find(states, name, &AnimationState::name);
    return found == states.end() ? nullptr : &*found;
}

void Animator::Shown() {
    static WorldStep step(World::Step::Waiting, AdvanceAnimations);
    step.Join();
    Running().push_back(this);
}

// Leaves a gap, since the list may be under way.
void Animator::Hidden() {
    std::ranges::replace(Running(), this, nullptr);
}

void Animator::SetAnimations(std::shared_ptr<const AnimationSet> animations) {
    animations_ = std::move(animations);
    waiting_.clear();
    Begin(animations_ ? animations_->Find(animations_->idle) : nullptr);
}

bool Animator::Play(std::string_view name) {
    const AnimationState* next = animations_ ? animations_->Find(name) : nullptr;
    if (!next) return false;
    waiting_.clear();
    if (next == state_ && !over_) {
        // A loop that is already playing goes on undisturbed; a state without loop starts afresh.
        if (!next->loop) Begin(next);
    } else if (Leave()) {
        Begin(next);
    }
    return true;
}

bool Animator::PlayNext(std::string_view name) {
    if (!animations_ || !animations_->Find(name)) return false;
    waiting_ = name;
    return true;
}

const std::string& Animator::Current() const {
    static const std::string none;
    return state_ ? state_->name : none;
}

float Animator::Share() const {
    return state_ && state_->length > 0 ? std::min(seconds_ / state_->length, 1.0f) : 0;
}

bool Animator::Leave() {
    // The exchange lets `left` be called once per state, even if its listener calls Play. False
    // means that the listener began another state, which the caller must not replace.
    if (!state_ || std::exchange(over_, true)) return true;
    unsigned before = begun_;
    left(state_->name);
    return begun_ == before;
}

void Animator::Begin(const AnimationState* state) {
    state_ = state;
    seconds_ = rounds_ = 0;
    nextEvent_ = 0;
    over_ = false;
    ++begun_;
}

bool Animator::Reach(float seconds) {
    unsigned before = begun_;
    while (nextEvent_ < state_->events.size()) {
        const AnimationEvent& event = state_->events[nextEvent_];
        float time = std::min(event.time, state_->length);  // one that lies behind the end still happens
        if (time > seconds) break;
        // Counted before the call, so that an event is not repeated if its listener throws.
        ++nextEvent_;
        seconds_ = std::max(seconds_, time);
        happened(event);
        if (begun_ != before || !IsRunning()) return false;
    }
    seconds_ = seconds;
    return true;
}

void Animator::Advance(float seconds) {
    auto held = animations_;  // a listener may bring others
    if (!waiting_.empty()) {
        // Play clears waiting_, so it needs a copy of the name.
        Play(std::string(waiting_));
        return;
    }
    float target = seconds_ + seconds;
    while (state_) {
        const float length = state_->length;
        // With length 1, 0.9 seconds played and 0.3 passed, target is 1.2: the first turn reaches
        // 1, the second 0.2, and events at the start of the loop are not lost.
        if (!Reach(std::min(target, length)) || target < length) return;
        if (!state_->loop) {
            if (Leave() && IsRunning()) Begin(animations_->Find(animations_->idle));
            return;
        }
        // A length of 0 would never lower target, and the loop would not end.
        if (length < SHORTEST_LOOP) return;
        target -= length;
        rounds_ += length;
        seconds_ = 0;
        nextEvent_ = 0;
    }
}
