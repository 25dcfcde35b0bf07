/*
 * Passes a component's switching, tasks and timed calls on to the current world's state, with
 * flags here sparing it needless calls.
 */
#include "engine/scene/component.h"

#include "engine/log.h"
#include "engine/scene/world/state.h"

void Component::SetEnabled(bool enabled) {
    if (enabled_ == enabled) return;
    enabled_ = enabled;
    World::State& world = *World::Current().state_;
    // Switching on while the owner is opening only sets the flag.
    if (!enabled)
        world.HideComponent(*this);
    else if (!owner_->opening_)
        world.ShowComponent(*this);
}

bool Component::IsRunning() const {
    return enabled_ && owner_->shown_;
}

TaskHandle Component::Run(Task task) {
    if (!owner_->shown_) {
        Log::Warning("A task of ", type_->name, " was not started: ", owner_->Name(), " is not shown");
        return {};
    }
    hasTasks_ = true;
    return World::Current().state_->tasks.Start(*this, std::move(task));
}

void Component::StopTasks() {
    if (!hasTasks_) return;
    // Cleared first, so that a Run during StopAll can set it again.
    hasTasks_ = false;
    World::Current().state_->tasks.StopAll(*this);
}

// A negative interval comes from CallAfter; CallEvery turns -2 into 0.
void Component::AddTimedCall(TimedOperation operation, float first, float interval, TimeKind time) {
    hasCalls_ = true;
    World::Current().state_->calls.Add(*this, operation, first, interval, time);
}

void Component::RemoveTimedCall(TimedOperation operation) {
    if (hasCalls_) World::Current().state_->calls.Remove(*this, operation);
}
