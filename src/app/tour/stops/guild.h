#pragma once

#include "app/tour/look.h"

class Player;

namespace Tour {

// From the lobby through the guild's windows, and back. `look` takes a picture, see Journey.
void LookAtGuild(Player& player, const LookAfter& look);

}  // namespace Tour
