#pragma once

#include "app/tour/look.h"

class Player;

namespace Tour {

// On the summoner's page of goods: a skill that is known, at another rank, is learnt from its book.
void LearnFromBook(Player& player, const Look& look);

// From the lobby through teams, summoner, bag, pets and their book, and back. `look` takes a picture,
// `lookInAllShapes` one for each shape of screen, see Journey.
void LookAtRoster(Player& player, const Look& look, const Look& lookInAllShapes);

}  // namespace Tour
