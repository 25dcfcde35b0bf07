#pragma once

#include <algorithm>
#include <cstdint>
#include <deque>
#include <random>

// All chance of the servers. A test can say what the next rolls come to.
class Dice {
public:
    explicit Dice(uint64_t seed = std::random_device{}()) : source_(seed) {}

    int Roll(int least, int most) {
        if (planned_.empty()) return std::uniform_int_distribution(least, most)(source_);
        const int next = std::clamp(planned_.front(), least, most);
        planned_.pop_front();
        return next;
    }
    void Plan(int roll) { planned_.push_back(roll); }

private:
    std::mt19937_64 source_;
    std::deque<int> planned_;
};
