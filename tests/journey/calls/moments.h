#pragma once

#include <functional>
#include <span>

#include "app/tour/player.h"

// Something that takes longer than a second.
struct Moment {
    using Step = std::function<void(Player&)>;
    enum Kind {
        Plays,
        PlaysFirst,  // on a newcomer's meadow, in the place of the town
        Waits,       // for servers or for a scene, which take as long as they like
    };

    const char* name;
    Step prepare;   // from the town up to where it begins
    Step begin;     // mostly a touch
    double middle;  // seconds later
    Step end;       // goes on until it is over
    Kind kind = Plays;
};
std::span<const Moment> Moments();

inline void PrintTo(const Moment& moment, std::ostream* out) {
    *out << moment.name;
}
