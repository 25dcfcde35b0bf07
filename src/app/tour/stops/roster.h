#pragma once

#include "app/tour/look.h"

class Player;

namespace Tour {

// From the lobby through teams, summoner, bag, pets and their book, and back. `look` takes a picture,
// `lookInAllShapes` one for each shape of screen, see Journey.
void LookAtRoster(Player& player, const Look& look, const Look& lookInAllShapes);

}  // namespace Tour
