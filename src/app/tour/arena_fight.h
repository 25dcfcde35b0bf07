#pragma once

#include <cstdint>
#include <functional>

class Player;

namespace Tour {

// From the lobby into a fight of the arena, against another player or against one whom the computer plays.
void MeetRival(Player& player, int64_t cidx, int bot = 0);
// A whole fight and its result, and back through the arena's window.
void LookAtArenaFight(Player& player, const std::function<void(const char*, const char*, double)>& look,
                      const std::function<void(const char*, const char*)>& lookInAllShapes);

}  // namespace Tour
