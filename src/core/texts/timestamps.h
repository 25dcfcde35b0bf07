#pragma once

#include <cstdint>

#include "engine/time/date_time.h"

// The date and time in Korea for a number of seconds since 1970. All of the game's clocks show this time.
inline DateTime ConvertTimestampToDateTime(int64_t seconds) {
    return DateTime::FromUnix(seconds) + TimeSpan(0, 9, 0, 0);
}
