#include "engine/stage/model/hops.h"

#include <algorithm>
#include <cmath>

void Hops::Begin(double now) {
    count_ = 0;
    counted_ = now;
    if (end_ <= now) end_ = 0;
}

float Hops::Count(double now) {
    constexpr float SHORTEST = SECONDS * 2 / 3;
    const auto passed = static_cast<float>(now - counted_);
    if (passed <= 0) return count_;
    const auto left = static_cast<float>(end_ - counted_);
    counted_ = now;
    if (end_ == 0) return count_ += passed / SECONDS;
    // As many as take about their time. Who is stopped shortly after a jump lands from the air.
    const float goal = std::max(std::round(count_ + left / SECONDS), std::ceil(count_));
    const float rest = goal - count_;
    return count_ += std::min(left > passed ? rest * passed / left : rest, passed / SHORTEST);
}
