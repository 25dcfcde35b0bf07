#pragma once

#include <vector>

class PetData;

namespace Data {

class ItemDataBase;
class UserData;

// The summoner would be better off with it at once: a piece of equipment or a skill whose place is empty, or
// a sealed book while one of the skills is missing. The ways to such things have a red dot.
bool IsUnused(const ItemDataBase& item, const UserData& user);
int CountUnused(const UserData& user);
bool HasUnusedSkill(const UserData& user);
// All that waits for the summoner: these, and points to spend.
int CountForSummoner(const UserData& user);
// What these creatures would gain if they wore on their empty places what the bag has for them.
float PowerInBag(const std::vector<const PetData*>& pets, const UserData& user);

}  // namespace Data
