#pragma once

#include <functional>

class Player;

namespace Tour {

// Does what the guiding hand asks, until it has nothing more to say here. `seen` is told each step before
// that.
void FollowGuide(Player& player, const std::function<void(int step)>& seen = {});

}  // namespace Tour
