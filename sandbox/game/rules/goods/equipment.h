#pragma once

#include "net/packets/items.h"

class GameVisit;

// New pieces with lines of chance: the higher the grade, the more of them, and the higher the tier, the
// stronger. They are put into the bag; refused when it is full.
SummonerEquipItem NewEquipment(GameVisit& visit, int row);
// Of a chosen grade it is fused out of several pieces, and needs no room; 0 leaves the grade to chance.
PetEquipItem NewPetEquipment(GameVisit& visit, int row, int grade = 0);
// All lines of a piece anew.
void RollLines(GameVisit& visit, EquipBase& piece, int tier);
// For so many more pieces of either sort.
bool HasRoomForEquipment(const GameVisit& visit, int pieces = 1, int petPieces = 1);
