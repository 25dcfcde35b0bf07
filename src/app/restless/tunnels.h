#pragma once

#include <cstdint>
#include <iosfwd>
#include <random>

#include "engine/web/http.h"

// On the way home the line to the servers is lost again and again for some seconds: for everything, or for
// game files or answers alone. Either nothing is said any more, or all is refused at once.
class Tunnels {
public:
    // `trail` hears of each.
    explicit Tunnels(std::ostream& trail) : trail_(trail) {}

    void Begin(uint64_t seed, double now);
    // To be asked in every frame.
    void Pass(double now);
    // Whoever ends them sees to a good line.
    void End();

    int Count() const { return count_; }

private:
    int Roll(int least, int most) { return std::uniform_int_distribution(least, most)(source_); }
    void AwaitNext(double now);
    void Tell(const std::string& line);

    std::ostream& trail_;
    std::mt19937_64 source_;
    Http telling_;
    bool isOnTheWay_ = false, isInside_ = false;
    bool isMean_ = false;  // the next one begins where the game loads, if it does in time
    double until_ = 0;
    int count_ = 0;
};
