#pragma once

#include <time.h>

#include <chrono>

// Like std::chrono::steady_clock, but it also counts while the device sleeps.
struct UptimeClock {
    using duration = std::chrono::nanoseconds;
    using rep = duration::rep;
    using period = duration::period;
    using time_point = std::chrono::time_point<UptimeClock>;
    static constexpr bool is_steady = true;

    static inline duration skipped{};  // by tests, for which that much has passed

    static time_point now() {
        timespec time{};
        clock_gettime(CLOCK_BOOTTIME, &time);
        return time_point(std::chrono::seconds(time.tv_sec) + std::chrono::nanoseconds(time.tv_nsec) +
                          skipped);
    }
};
