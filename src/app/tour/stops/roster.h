#pragma once

#include <functional>

class Player;

namespace Tour {

// From the lobby through teams, summoner, bag, pets and their book, and back. `look` takes a picture,
// `lookInAllShapes` one for each shape of screen, see Journey.
void LookAtRoster(Player& player, const std::function<void(const char* object, const char* name)>& look,
                  const std::function<void(const char* object, const char* name)>& lookInAllShapes);

}  // namespace Tour
