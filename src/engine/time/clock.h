#pragma once

enum class TimeKind { Scaled, Unscaled };

// Where the engine's time comes from. The default reads the machine's monotonic clock.
class Clock {
public:
    virtual ~Clock() = default;
    virtual double Now() = 0;  // seconds since the start; never goes back
};

// A clock that tests move by hand. It starts above 0, since a time stamp of 0 often means "never".
class ManualClock : public Clock {
public:
    double Now() override { return now; }
    double now = 1.0;
};

// The time as game code sees it. Within a frame all of it stands still but RealTime.
namespace Time {

float Delta();  // scaled length of the last frame, in seconds; never more than 0.3
float UnscaledDelta();
double SinceStart();  // scaled seconds since the start
double UnscaledSinceStart();
inline double SinceStart(TimeKind kind) {
    return kind == TimeKind::Scaled ? SinceStart() : UnscaledSinceStart();
}
inline float Delta(TimeKind kind) {
    return kind == TimeKind::Scaled ? Delta() : UnscaledDelta();
}
// True once that time since the start has come. Forgives the rounding of times that were added up.
inline bool HasCome(double time, TimeKind kind = TimeKind::Scaled) {
    return SinceStart(kind) >= time - 0.0001;
}
double RealTime();  // moves on within the frame
float Scale();
void SetScale(float scale);  // counts from the next frame on
long FrameCount();

// The game was out of sight since the last frame, and stood still: for it, no time has passed. For the
// window, or whoever stands in for it, before the next frame.
void SkipAbsence();

// For the World alone, which owns the clock.
void Start(Clock* clock);
void BeginFrame();

}  // namespace Time
