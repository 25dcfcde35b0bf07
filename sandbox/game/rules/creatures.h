#pragma once

#include "data/model/pets/pet_info.h"
#include "net/commands/tutorial.h"
#include "net/packets/pets.h"

class GameVisit;

// Growth values of a creature are rolls from 0 to 100, its skills have two potencies each in thousandths.
void RollGrowth(GameVisit& visit, P_PET_LIST_INFO& pet);
void RollGrowth(GameVisit& visit, TutoPetInfo& pet);
// Skill slots count from 1: normal, active, passive. Training can bring more than nature does.
void RollSkill(GameVisit& visit, P_PET_LIST_INFO& pet, int slot, bool isTrained = false);
// Skills that the player may take over the current ones.
void RollCandidates(GameVisit& visit, P_PET_LIST_INFO& pet);

bool HasRoomForPet(const GameVisit& visit);
// How it grows, as its player sees it.
cgroth_info GrowthOf(const GameVisit& visit, const P_PET_LIST_INFO& pet);

// A new creature of level 1 joins the roster. Room is asked for before a hatch or a battle begins: whoever
// comes of it is let in.
P_PET_LIST_INFO& NewPet(GameVisit& visit, int species);
// The creature becomes one of another species and starts over.
void ChangeSpecies(GameVisit& visit, P_PET_LIST_INFO& pet, int species);
bool IsInDeck(const GameVisit& visit, int64_t pet);
// Out of the roster, with what it wears.
void RemovePet(GameVisit& visit, int64_t pet);

// The numbers of one skill slot.
struct SkillSlot {
    int& skill;
    int& enchant;
    int& value1;
    int& value2;
    int& newSkill;
    int& newValue1;
    int& newValue2;
};
SkillSlot SlotOf(P_PET_LIST_INFO& pet, int slot);
