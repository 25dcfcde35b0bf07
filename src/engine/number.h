#pragma once

#include <cstdint>
#include <limits>

// A fraction to a whole number, cut toward zero. Defined for everything: what is too large or too small
// gives the nearest number there is, "no number" gives 0.
constexpr int64_t ToInt64(double number) {
    if (number != number) return 0;
    if (number >= 0x1p63) return std::numeric_limits<int64_t>::max();
    if (number <= -0x1p63) return std::numeric_limits<int64_t>::min();
    return static_cast<int64_t>(number);
}

constexpr int ToInt(double number) {
    if (number != number) return 0;
    if (number >= std::numeric_limits<int>::max()) return std::numeric_limits<int>::max();
    if (number <= std::numeric_limits<int>::min()) return std::numeric_limits<int>::min();
    return static_cast<int>(number);
}
