#pragma once

#include "app/tour/look.h"

class Player;

namespace Tour {

// The first evening of a new player, from the first word on the meadow until somebody comes along. `look` and
// `lookInAllShapes` take pictures, see Journey.
void PlayFirstEvening(Player& player, const LookAfter& look, const Look& lookInAllShapes);

// Its parts: the way to those who wait, with or without all that they say; one creature, met, or met
// and captured, up to its card; the way to the gate, and the choice there.
void WalkToTheOthers(Player& player, const LookAfter& look);
void HearThemOut(Player& player, const LookAfter& look);
void MeetYoungPet(Player& player);
void CaptureYoungPet(Player& player, const LookAfter& look);
void GoToTheGate(Player& player, const LookAfter& look);
void ChooseStarter(Player& player, const LookAfter& look);

}  // namespace Tour
