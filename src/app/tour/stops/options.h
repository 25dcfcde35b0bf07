#pragma once

#include "app/tour/look.h"

class Player;

namespace Tour {

// The menu and all pages of the options. `look` takes a picture, see Journey. It begins and ends in the
// lobby.
void LookAtOptions(Player& player, const Look& look);

}  // namespace Tour
