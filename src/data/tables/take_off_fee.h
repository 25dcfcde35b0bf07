#pragma once

#include "engine/number.h"

// What it costs to take a piece of equipment off a pet and keep it. `discount` is the percentage of a running
// event.
inline int TakeOffFee(int basicPrice, int tier, int grade, int discount) {
    auto rising = [](int n) { return static_cast<float>(n * (n - 1)) * 0.5f + 1; };
    const int fee = ToInt(rising(grade) * (rising(tier) * static_cast<float>(basicPrice)));
    const int saved = ToInt(static_cast<float>(discount) / 100 * static_cast<float>(fee));
    return saved < fee ? fee - saved : 0;
}
