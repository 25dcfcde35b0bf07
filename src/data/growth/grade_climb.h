#pragma once

#include <array>

// The suspense while a creature hatches: a level that climbs past the creature's grade, wavers three times on
// the way and once at its peak, and then runs back to the grade and rests there. 100 is a full first grade.
class GradeClimb {
public:
    // Where it wavers; the last one is the peak.
    using Stops = std::array<int, 4>;
    // A peak from `least` up to, but without, `most`, and three stops up to it, none lower than the one
    // before.
    static Stops DrawStops(int least, int most);

    void Start(int grade, const Stops& stops);
    // One frame: its length and, since it wavers in real time, the present moment, both in seconds.
    void Step(float delta, double now);

    float Level() const { return level_; }
    bool IsAtRest() const { return phase_ == Phase::Rest; }
    // The stop that it has reached, from 1; 5 on the way back.
    int Reached() const { return reached_; }

private:
    enum class Phase { Climb, Waver, Return, Rest };
    void Climb(double now);
    void Waver(double now);
    void Return();

    Phase phase_ = Phase::Rest;
    Stops stops_{};
    int grade_ = 0;  // as a level
    int reached_ = 0;
    float level_ = 100;
    float speed_ = 0;      // full grades a second
    float direction_ = 1;  // or -1: down
    float wavers_ = 0;     // seconds
    double since_ = 0;     // it has wavered
};
