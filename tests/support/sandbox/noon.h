#pragma once

#include "sandbox/sandbox.h"

// It is noon at first, so that no day ends in the middle of a test.
inline void StartAtNoon(Sandbox& sandbox) {
    constexpr int64_t HOUR = 3600, KOREA = 9 * HOUR;
    sandbox.Start();
    sandbox.Game().MoveClock(12 * HOUR - (sandbox.Game().Now() + KOREA) % (24 * HOUR));
}
