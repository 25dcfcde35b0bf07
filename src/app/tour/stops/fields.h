#pragma once

#include <functional>

class Player;

namespace Tour {

// From the lobby over a field and through a labyrinth, and back. `look` takes a picture, see Journey.
void LookAtFields(Player& player, const std::function<void(const char*, const char*, double)>& look);

}  // namespace Tour
