#pragma once

#include <functional>

class Player;

namespace Tour {

// The menu and all pages of the options. `look` takes a picture, see Journey. It begins and ends in the
// lobby.
void LookAtOptions(Player& player, const std::function<void(const char* object, const char* name)>& look);

}  // namespace Tour
