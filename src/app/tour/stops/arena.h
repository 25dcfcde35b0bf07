#pragma once

#include <functional>

class Player;

namespace Tour {

// The arena's window, up to the team that goes into a fight. It begins and ends in the lobby.
void LookAtArena(Player& player, const std::function<void(const char* object, const char* name)>& look,
                 const std::function<void(const char* object, const char* name)>& lookInAllShapes);

}  // namespace Tour
