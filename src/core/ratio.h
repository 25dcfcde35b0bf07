#pragma once

// The share of `value` in `max` for bars, meters and percentages: always finite, and 0 when max is 0 or less.
template <class T>
float Ratio(T value, T max) {
    return max > 0 ? static_cast<float>(static_cast<double>(value) / static_cast<double>(max)) : 0.0f;
}
