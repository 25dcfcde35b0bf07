#pragma once

#include <functional>

class Player;

namespace Tour {

// The gifts that come up on the first visit of a day, and the way past them.
void LookAtGifts(Player& player, const std::function<void(const char*, const char*, double)>& look);

// From the lobby through mail, attendance, assignments, friends and chat. `look` takes a picture, see
// Journey.
void LookAtCommunity(Player& player, const std::function<void(const char*, const char*, double)>& look);

}  // namespace Tour
