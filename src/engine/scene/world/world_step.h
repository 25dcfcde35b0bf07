#pragma once

#include <memory>

#include "engine/scene/world.h"

// Lets a part of the engine that keeps its own list (tweens, web requests) take part in the frame of
// whatever World is current. Call Join before each use; it does nothing when that has happened already.
class WorldStep {
public:
    WorldStep(World::Step step, void (*work)()) : step_(step), work_(work) {}

    void Join() {
        if (!joined_.expired() || !World::Exists()) return;
        auto token = std::make_shared<char>();  // goes with the World
        joined_ = token;
        World::Current().AddStep(step_, [token, work = work_] { work(); });
    }

private:
    World::Step step_;
    void (*work_)();
    std::weak_ptr<char> joined_;
};
