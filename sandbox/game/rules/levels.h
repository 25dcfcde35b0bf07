#pragma once

#include <cstdint>

#include "net/packets/pets.h"

class GameVisit;

// The level that experience amounts to; the last row of the table only ends the list.
int SummonerLevel(const GameVisit& visit, int64_t exp);
int PetLevel(const GameVisit& visit, const P_PET_LIST_INFO& pet);
// What brings the summoner from the start of his level to the next one.
int64_t ExpOfLevel(const GameVisit& visit);
// It has the highest level that there is.
bool IsGrown(const GameVisit& visit, const P_PET_LIST_INFO& pet);
// What it lacks to a level.
int64_t ExpUntil(const GameVisit& visit, const P_PET_LIST_INFO& pet, int level);

// Experience stops just below the end of the table.
void EarnExp(GameVisit& visit, int64_t amount);
void EarnPetExp(GameVisit& visit, P_PET_LIST_INFO& pet, int64_t amount);
