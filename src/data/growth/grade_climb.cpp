/*
 * Moves a level through the phases Climb, Waver, Return and Rest. In each Step the current phase
 * first sets speed, direction and perhaps the next phase, and then the level moves by them. Start
 * has to come first, since a new object is at rest and Step leaves it there.
 */
#include "data/growth/grade_climb.h"

#include <algorithm>
#include <cmath>

#include "engine/random.h"

namespace {

constexpr float SLOW = 0.1f, FAST = 2.5f;
constexpr float WAY_AROUND_STOP = 10, WAY_AROUND_PEAK = 30;
constexpr float PEAK_SECONDS = 3;

float SomeSpeed() {
    return Random::Range(0.5f, 2.0f) * 0.5f;
}

}  // namespace

// std::min keeps each lower bound from passing the peak. With a peak of 300 and `a` at 295, `b`
// would start at 305 but is held to 300.
GradeClimb::Stops GradeClimb::DrawStops(int least, int most) {
    constexpr int LOWEST = 110, APART = 10;
    const int peak = Random::Range(least, most);
    const int a = Random::Range(std::min(LOWEST, peak), peak);
    const int b = Random::Range(std::min(a + APART, peak), peak);
    const int c = Random::Range(std::min(b + APART, peak), peak);
    return {a, b, c, peak};
}

void GradeClimb::Start(int grade, const Stops& stops) {
    *this = {};
    phase_ = Phase::Climb;
    stops_ = stops;
    // Grade 3 becomes level 300, while the level itself starts again from 100.
    grade_ = grade * 100;
    speed_ = SomeSpeed();
}

void GradeClimb::Step(float delta, double now) {
    if (phase_ == Phase::Climb)
        Climb(now);
    else if (phase_ == Phase::Waver)
        Waver(now);
    else if (phase_ == Phase::Return)
        Return();
    if (phase_ == Phase::Rest) return;

    // A speed of 2.5 over 0.02 seconds moves the level by 5. A frame longer than a second counts
    // as one second.
    const float next = level_ + direction_ * speed_ * 100 * std::min(delta, 1.0f);
    const auto grade = static_cast<float>(grade_);
    // However long a frame is, it does not step over the grade.
    const bool passes = phase_ == Phase::Return && (level_ - grade) * (next - grade) < 0;
    level_ = passes ? grade : next;
}

void GradeClimb::Climb(double now) {
    // reached_ counts the stops passed, so it is also the index of the next one. It stays below 4
    // here, because after the peak Waver goes on to Return instead of Climb.
    if (level_ > static_cast<float>(stops_[static_cast<size_t>(reached_)])) {
        ++reached_;
        phase_ = Phase::Waver;
        since_ = now;
        speed_ = SLOW;
        wavers_ = reached_ == static_cast<int>(stops_.size()) ? PEAK_SECONDS : Random::Range(0.2f, 4.0f);
    } else if (reached_ > 0) {
        // Up to the first stop the speed drawn by Start holds; after it a new one is drawn in each
        // climbing frame.
        speed_ = SomeSpeed();
    }
}

void GradeClimb::Waver(double now) {
    const bool isPeak = reached_ == static_cast<int>(stops_.size());
    // Elapsed time is cut to whole seconds, so a wavers_ of 0.2 lasts a full second and 2.5 lasts
    // three.
    if (wavers_ > std::floor(static_cast<float>(now - since_))) {
        const float around = isPeak ? WAY_AROUND_PEAK : WAY_AROUND_STOP;
        const float away = level_ - static_cast<float>(stops_[static_cast<size_t>(reached_ - 1)]);
        // It turns back only beyond the allowed distance and otherwise keeps its direction, which
        // makes it swing around the stop.
        if (std::abs(away) > around) direction_ = away > 0 ? -1.0f : 1.0f;
        return;
    }
    phase_ = isPeak ? Phase::Return : Phase::Climb;
    direction_ = 1;
    if (isPeak) ++reached_;
}

void GradeClimb::Return() {
    const float away = level_ - static_cast<float>(grade_);
    if (std::abs(away) < 1) {
        level_ = static_cast<float>(grade_);
        phase_ = Phase::Rest;
        return;
    }
    // Far off it runs 250 levels a second, and within 10 levels of the grade only 10 a second.
    speed_ = std::abs(away) < 10 ? SLOW : FAST;
    direction_ = away > 0 ? -1.0f : 1.0f;
}
