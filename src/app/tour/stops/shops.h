#pragma once

#include <functional>

class Player;

namespace Tour {

// All that is sold in town. `look` takes a picture once the object is there. It begins and ends in the lobby.
void LookAtShops(Player& player, const std::function<void(const char* object, const char* name)>& look,
                 const std::function<void(const char* object, const char* name)>& lookInAllShapes);

}  // namespace Tour
