#pragma once

#include <algorithm>
#include <cstdint>
#include <optional>

// How much of a stack the player may use at once.

// Boxes, pouches and sealed books: as many as the operators allow, one where they say nothing.
inline int UseLimit(int held, std::optional<int> allowed) {
    return std::min(held, allowed.value_or(1));
}

// What meals fill: the summoner's stomach, and energy.
struct Fullness {
    int most = 0, now = 0;

    // Whether so many portions are too much.
    bool IsExceededBy(int portion, int count) const { return most < now + int64_t{portion} * count; }
    // One can always be asked for; whether it fits is found out when it is eaten.
    int UseLimit(int held, int portion) const {
        const int room = portion > 0 ? (most - now) / portion : 0;
        return std::max(std::min(held, room), 1);
    }
    // How much so many portions bring; the rest is lost.
    int GainFrom(int portion, int count) const {
        return static_cast<int>(std::min<int64_t>(int64_t{portion} * count, std::max(most - now, 0)));
    }
};
