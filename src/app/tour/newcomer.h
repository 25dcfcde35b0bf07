#pragma once

#include <functional>

class Player;

namespace Tour {

using Glimpse = std::function<void(const char* object, const char* name, double toSettle)>;

// The first evening of a new player, from the first word on the meadow until somebody comes along. `look` and
// `lookInAllShapes` take pictures, see Journey.
void PlayFirstEvening(Player& player, const Glimpse& look,
                      const std::function<void(const char*, const char*)>& lookInAllShapes);

// Its parts: the way to those who wait, with or without all that they say; one creature, met and captured, up
// to its card; the choice at the gate.
void WalkToTheOthers(Player& player, const Glimpse& look);
void HearThemOut(Player& player, const Glimpse& look);
void CaptureYoungPet(Player& player, const Glimpse& look);
void ChooseStarter(Player& player, const Glimpse& look);

}  // namespace Tour
