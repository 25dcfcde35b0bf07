#pragma once

#include "app/tour/look.h"

#include "net/commands/battle.h"

class Player;

namespace Tour {

// From the lobby or the arena's window into a fight against somebody whom the window need not have offered.
void MeetRival(Player& player, const ColosseumRankList& rival);
// One whom the computer plays, by the row of the table.
ColosseumRankList ComputerRival(int key);
// A whole fight and its result, and back through the arena's window.
void LookAtArenaFight(Player& player, const LookAfter& look, const Look& lookInAllShapes);

}  // namespace Tour
