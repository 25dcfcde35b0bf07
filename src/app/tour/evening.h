#pragma once

#include "app/tour/look.h"

#include <span>

class Player;

namespace Tour {

// The first evening from the town on, as most play it. Each part ends with something gained. It begins where
// the one before has ended, or in the town when the game was closed in between; played again, it finds what
// is left to do.
using EveningPart = void (*)(Player&, const LookAfter&);
std::span<const EveningPart> EveningParts();

// All of them, and what else a newcomer may come upon.
void LookAtEvening(Player& player, const LookAfter& look);
// After the next sign-in: the guild's board, and the kitchen.
void LookAtFirstDish(Player& player, const LookAfter& look);

}  // namespace Tour
