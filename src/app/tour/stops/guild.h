#pragma once

#include <functional>

class Player;

namespace Tour {

// From the lobby through the guild's windows, and back. `look` takes a picture, see Journey.
void LookAtGuild(Player& player, const std::function<void(const char*, const char*, double)>& look);

}  // namespace Tour
