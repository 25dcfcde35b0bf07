#pragma once

#include "app/tour/look.h"

#include <string>

class Player;

namespace Tour {

// From the lobby over a field and through a labyrinth, and back. `look` takes a picture, see Journey.
void LookAtFields(Player& player, const LookAfter& look);

// Every map with paths, as one arrives and from its middle.
void LookAtPaths(Player& player, const LookAfter& look);

// From the team, whose main button has been touched, over a field through some fights, and home. `place`
// names the pictures.
void FightOnField(Player& player, const LookAfter& look, const std::string& place, int fights = 1);

// To something that stands on the field. What roams there is sent away, so that it begins no battle.
void WalkTo(Player& player, const char* thing);

}  // namespace Tour
