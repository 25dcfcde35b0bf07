#pragma once

#include <string_view>

namespace JsonData {
class QuestDataBase;
}

// The way from the guild's board to where a quest is done.
namespace GuildUI {

// The door (ui/menu/doors.h) behind which it is done. None for what is done nowhere in particular, and for
// fights while the player is out already.
std::string_view WayTo(const JsonData::QuestDataBase& quest);
// Through that door. Who is on a path comes home first.
void GoThrough(std::string_view door);

}  // namespace GuildUI
