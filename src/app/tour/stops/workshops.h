#pragma once

#include <functional>

class Player;

namespace Tour {

// Kitchen and smithy. `look` takes a picture once the object is there. It begins and ends in the lobby.
void LookAtWorkshops(Player& player, const std::function<void(const char* object, const char* name)>& look,
                     const std::function<void(const char* object, const char* name)>& lookInAllShapes);

}  // namespace Tour
