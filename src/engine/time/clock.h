#pragma once

enum class TimeKind { Scaled, Unscaled };

// Where the engine's time comes from. The default reads the machine's monotonic clock.
class Clock {
public:
    virtual ~Clock() = default;
    virtual double Now() = 0;  // seconds; never goes back
};

// A clock that tests move by hand.
class ManualClock : public Clock {
public:
    double Now() override { return now; }
    double now = 1.0;
};

// The time as game code sees it. Within a frame all of it stands still but RealTime.
namespace Time {

float Delta();  // scaled length of the last frame, in seconds
float UnscaledDelta();
double SinceStart();  // scaled seconds since the start
double UnscaledSinceStart();
double RealTime();  // moves on within the frame
float Scale();
void SetScale(float scale);
long FrameCount();

}  // namespace Time
