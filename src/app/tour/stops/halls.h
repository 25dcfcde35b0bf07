#pragma once

#include <functional>

class Player;

namespace Tour {

// From the lobby through the training hall, and back. `look` and `lookInAllShapes` take pictures, see
// Journey.
void LookAtTraining(Player& player, const std::function<void(const char*, const char*, double)>& look,
                    const std::function<void(const char*, const char*)>& lookInAllShapes);

}  // namespace Tour
