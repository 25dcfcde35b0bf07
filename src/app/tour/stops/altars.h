#pragma once

#include <functional>

class Player;

namespace Tour {

// From the lobby to the altars and back: one creature hatches, others evolve, are born again and turn into
// others. `look` takes a picture, `lookInAllShapes` one for each shape of screen, see Journey.
void LookAtAltars(Player& player, const std::function<void(const char*, const char*, double)>& look,
                  const std::function<void(const char*, const char*)>& lookInAllShapes);

}  // namespace Tour
