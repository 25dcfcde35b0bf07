#pragma once

#include <cstdint>
#include <string>

// Takes a team of the player into the next battle, with its summoning circle: a deck field ("adventure") and
// one of its tabs ("deck1"). The town remembers the last one of the paths. False when nobody is in it.
bool TakeTeam(const std::string& field, const std::string& tab);
// The power of the team that goes into the next battle.
int64_t TeamPower();
