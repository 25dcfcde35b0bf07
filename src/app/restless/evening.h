#pragma once

#include <cstdint>
#include <filesystem>
#include <string>

// A long evening with a player who presses at random while answers are refused, late, lost and damaged, and
// the line is gone for some seconds (RestlessFingers, the servers' Storm, Tunnels). The same seed makes the
// same evening, as far as the machine's own pace allows.
namespace Evening {

struct Plan {
    double minutes = 5;  // played ones, which pass faster than real ones
    uint64_t seed = 1;
    std::string player = {};            // a ready-made player; none: a newcomer
    std::filesystem::path folder = {};  // for the device, the trail of gestures and the pictures of faults
};

// Tells what was visited and found. Found are faults in the log, a screen that answers no touch, a cover that
// stays, and things of which client and servers think differently once the storm is over. Answers how many.
int Spend(const Plan& plan);

}  // namespace Evening
