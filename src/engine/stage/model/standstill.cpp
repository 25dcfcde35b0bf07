/*
 * Turns the time since the last blow into a delay that grows and then shrinks to nothing.
 */
#include "engine/stage/model/standstill.h"

#include <algorithm>

#include "engine/time/clock.h"

namespace {

double begun = 0;
float length = 0;

}  // namespace

void Standstill::Begin(float seconds) {
    begun = Time::SinceStart();
    length = seconds;
}

float Standstill::Behind(float age) {
    const auto since = static_cast<float>(Time::SinceStart() - begun);
    if (since < 0 || since >= 2 * length || age < since) return 0;
    // With a length of 0.1, the delay is 0.05 both 0.05 and 0.15 seconds after the blow.
    return std::min(since, 2 * length - since);
}
