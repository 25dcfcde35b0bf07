#pragma once

#include "app/tour/look.h"

#include <initializer_list>
#include <string>

class Player;

namespace Tour {

// From the lobby through a challenge and to a young monster, and back. `look` takes a picture once an
// object is seen, so many seconds later.
void LookAtBattles(Player& player, const LookAfter& look, const Look& lookInAllShapes);

// From the lobby through these places of the list of adventures to the team, and on.
void SetOut(Player& player, std::initializer_list<const char*> places);

// From the lobby over the first field, from battle to battle, until a young monster has come along and waits
// for food or capture. Asked again, it walks on from there.
void MeetYoungMonster(Player& player);

// From now on battles go on by themselves, at double speed.
void FightFast();

// Lets a young monster go, if one waits: fed ones may have run away already.
void EndFight(Player& player);
// From the result of a fight back to where it began.
void LeaveFight(Player& player);
// All three: up to the end of a fight, a picture of its result, and back.
void SeeFightOut(Player& player, const LookAfter& look, const std::string& picture);

}  // namespace Tour
