#pragma once

#include "app/tour/look.h"

class Player;

namespace Tour {

// From the lobby through the training hall, and back. `look` and `lookInAllShapes` take pictures, see
// Journey.
void LookAtTraining(Player& player, const LookAfter& look, const Look& lookInAllShapes);

}  // namespace Tour
