#pragma once

#include "missions/quest_trigger.h"
#include "net/commands/battle.h"
#include "net/protocol.h"

// What keeps a player busy beside the fights themselves, in seconds. Taken from the client, with a second and
// a half to find each button, and a second for every eight letters (Korean ones) to read.
namespace TimeTaken {

// Sign-in, name and meadow, what the guide shows in town, and looking about: three strangers have beaten the
// second boss after 24, 28 and 45 minutes.
constexpr double FIRST_STEPS = 890;
constexpr double TO_MONSTER = 3, TO_BOSS = 12, INTO_BATTLE = 2, RESULT = 4;
constexpr double TO_TOWN = 15;  // and back to the path, past the team
constexpr double QUEST = 23;    // of the story: what is said before and after
constexpr double DISHES = 12;   // as many of one kind as there is food for

// A fight of so many seconds, from the way there to its result.
double Fighting(BattleType type, float seconds);
// What a quest asks for in town, so many times.
double InTown(GuildUI::QuestTrigger deed, int times);
// What a player has asked the servers for.
double Asking(HttpProtocol command);

}  // namespace TimeTaken
