#pragma once

#include "app/tour/look.h"

class Player;

namespace Tour {

// The arena's window, up to the team that goes into a fight. It begins and ends in the lobby.
void LookAtArena(Player& player, const Look& look, const Look& lookInAllShapes);

}  // namespace Tour
