#pragma once

#include "app/tour/look.h"

class Player;

namespace Tour {

// Pet equipment in the alchemy. `look` takes a picture once the object is there. It begins and ends in the
// lobby.
void LookAtAlchemy(Player& player, const Look& look, const Look& lookInAllShapes);

}  // namespace Tour
