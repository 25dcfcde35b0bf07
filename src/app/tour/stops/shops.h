#pragma once

#include "app/tour/look.h"

class Player;

namespace Tour {

// All that is sold in town. `look` takes a picture once the object is there. It begins and ends in the lobby.
void LookAtShops(Player& player, const Look& look, const Look& lookInAllShapes);

}  // namespace Tour
