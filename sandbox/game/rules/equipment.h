#pragma once

#include "net/packets/items.h"

class GameVisit;

// New pieces with lines of chance: the higher the grade, the more of them, and the higher the tier, the
// stronger. They are put into the bag; refused when it is full.
SummonerEquipItem NewEquipment(GameVisit& visit, int row);
PetEquipItem NewPetEquipment(GameVisit& visit, int row);
// For one more piece of either sort.
bool HasRoomForEquipment(const GameVisit& visit);
