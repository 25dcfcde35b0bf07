#pragma once

#include "app/tour/look.h"

class Player;

namespace Tour {

// Kitchen and smithy. `look` takes a picture once the object is there. It begins and ends in the lobby.
void LookAtWorkshops(Player& player, const Look& look, const Look& lookInAllShapes);

}  // namespace Tour
