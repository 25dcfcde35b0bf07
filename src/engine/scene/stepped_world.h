#pragma once

#include <memory>

#include "engine/scene/world.h"

// A world whose time passes only when somebody says so: that of tests, and of those who play faster than the
// machine's clock.
class SteppedWorld {
public:
    // One frame, so much later; several when that is more than the game makes up for in one.
    void Step(double seconds) {
        for (; seconds > 0.3; seconds -= 0.3) StepOnce(0.3);
        StepOnce(seconds);
    }
    void StepOnce(double seconds) {
        clock->now += seconds;
        world.RunFrame();
    }
    void Run(double seconds, double frame = 0.05) {
        for (double rest = seconds; rest > 1e-6; rest -= frame) Step(frame);
    }

    ManualClock* clock = new ManualClock;
    World world{std::unique_ptr<Clock>(clock)};
};
