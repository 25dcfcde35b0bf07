#pragma once

#include <string_view>

namespace JsonData {
class QuestDataBase;
}

// The way from the guild's board to where a quest is done.
namespace GuildUI {

// The door (ui/menu/doors.h) behind which it is done. None for what is done nowhere in particular.
std::string_view WayTo(const JsonData::QuestDataBase& quest);
// Of the open paths on which it can be done the last, which teaches most, or where somebody lives who is
// asked for; 0: it does not matter.
int PathTo(const JsonData::QuestDataBase& quest);
// Through that door, and to the very path or goods. Who is out comes home first, unless it is done on this
// very map: then the summoner sets out for its boss, or the player hears that this is the place.
void GoTo(const JsonData::QuestDataBase& quest);

}  // namespace GuildUI
