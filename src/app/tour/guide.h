#pragma once

#include "app/tour/look.h"

class Player;

namespace Tour {

// Does what the guiding hand asks, until it has nothing more to say here. `seen` is told each step before
// that.
void FollowGuide(Player& player, const std::function<void(int step)>& seen = {});

// All chapters of the guided tour, from the lobby of a newcomer on.
void LookAtGuide(Player& player, const LookAfter& look);

}  // namespace Tour
