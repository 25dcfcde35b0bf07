#pragma once

#include <string_view>

namespace JsonData {
class QuestDataBase;
}

// The way from the guild's board to where a quest is done.
namespace GuildUI {

// The door (ui/menu/doors.h) behind which it is done. None for what is done nowhere in particular, and for
// fights while the player is out already, unless they are on another path.
std::string_view WayTo(const JsonData::QuestDataBase& quest);
// Through that door, and to the very path or goods. Who is out comes home first.
void GoTo(const JsonData::QuestDataBase& quest);

}  // namespace GuildUI
