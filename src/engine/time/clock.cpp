/*
 * Holds the game's time in one record, `frame`. Start resets it, BeginFrame reads the clock once
 * and stores the results, and the getters return those until the next frame. BeginFrame needs a
 * clock given to Start before.
 */
#include "engine/time/clock.h"

#include <algorithm>

namespace {

// After a stall the game goes on about where it stood.
constexpr double LONGEST_STEP = 0.3;

struct {
    Clock* clock = nullptr;
    double away = 0;  // seconds of the clock that do not count
    double now = 0;
    double scaledNow = 0;
    float delta = 0;
    float unscaledDelta = 0;
    float scale = 1;
    long frames = 0;

    double Now() const { return clock->Now() - away; }
} frame;

}  // namespace

namespace Time {

float Delta() {
    return frame.delta;
}
float UnscaledDelta() {
    return frame.unscaledDelta;
}
double SinceStart() {
    return frame.scaledNow;
}
double UnscaledSinceStart() {
    return frame.now;
}
double RealTime() {
    return frame.clock ? frame.Now() : frame.now;
}
float Scale() {
    return frame.scale;
}
void SetScale(float scale) {
    frame.scale = std::max(scale, 0.0f);
}
long FrameCount() {
    return frame.frames;
}

void SkipAbsence() {
    // With the last frame at 10 and the clock at 70, 59.7 seconds are taken out and 0.3 remain for
    // the next frame.
    if (frame.clock) frame.away += std::max(frame.Now() - frame.now - LONGEST_STEP, 0.0);
}

void Start(Clock* clock) {
    frame = {};
    frame.clock = clock;
    if (clock) frame.now = frame.scaledNow = clock->Now();
}

void BeginFrame() {
    double now = std::max(frame.Now(), frame.now);
    double passed = now - frame.now;
    frame.now = now;
    // The limit applies after scaling: 2 seconds at scale 0.5 give 0.3, while the unscaled delta
    // stays 2.
    const double scaled = std::min(passed * frame.scale, LONGEST_STEP);
    frame.scaledNow += scaled;
    frame.unscaledDelta = static_cast<float>(passed);
    frame.delta = static_cast<float>(scaled);
    ++frame.frames;
}

}  // namespace Time
