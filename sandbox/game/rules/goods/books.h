#pragma once

#include "net/packets/items.h"

class GameVisit;

// A summoner's book or a pet's skill core, with values of chance, into the bag.
SkillItem NewBook(GameVisit& visit, int row);
// What the core asks of a pet follows from the sealed one that it came from.
PetSkillCoreItem NewCore(GameVisit& visit, int row, int sealed);
