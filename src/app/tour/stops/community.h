#pragma once

#include "app/tour/look.h"

class Player;

namespace Tour {

// The gifts that come up on the first visit of a day, and the way past them.
void LookAtGifts(Player& player, const LookAfter& look);

// From the lobby through mail, attendance, assignments, friends and chat. `look` takes a picture, see
// Journey.
void LookAtCommunity(Player& player, const LookAfter& look);

}  // namespace Tour
