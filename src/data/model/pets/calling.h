#pragma once

class PetData;

namespace Data {

class UserData;

// Somebody calls the player: the red dots on the doors lead there, and the cell that calls bears one, too.

// The skills of that pet are still to be chosen.
bool CallsForSkills(const PetData& pet);
// A friend whom the team's window has not shown yet, and who could come along. The first one needs no call.
bool CallsForTeam(const PetData& pet, const UserData& user);

}  // namespace Data
