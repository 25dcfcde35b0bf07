#pragma once

#include <vector>

#include "core/kinds.h"
#include "missions/quest_trigger.h"
#include "net/packets/quests.h"
#include "net/protocol.h"

class GameVisit;

// The group of quests that a request means.
Data::QUEST_GROUP GroupOf(QUEST_TYPE type);

// Main quests and assignments count whatever the player has ever done, before they opened or unreported:
// nobody is asked to do it again. Only successes with the hammer count for one quest each.
void Remember(GameVisit& visit, GuildUI::QuestTrigger deed, int count = 1);
// Counts what the client reports, and whatever else is known.
void CountDeeds(const GameVisit& visit, QuestInfo& quest, int64_t reported = 0);
// Whether it is said how much of such a quest counts as done when it opens.
bool HasPast(GuildUI::QuestTrigger trigger);

// Whether this boss of a path or a floor, or this daily stage, has ever been beaten.
bool HasWon(const GameVisit& visit, int battle);

QuestInfo& BeginQuest(GameVisit& visit, int index);
// How much was done for a mission or a sub quest since it began, reported or not. Those of the story count
// whatever was done before, too.
int DoneFor(const GameVisit& visit, const QuestInfo& quest);
void SetDone(GameVisit& visit, const QuestInfo& quest, int done);
// When the game starts: answers get lost, and games are closed in a tunnel.
void CountUnreported(GameVisit& visit);
std::vector<QuestInfo> QuestsOf(const GameVisit& visit, Data::QUEST_GROUP group);
// Those under way ask for what their rows say today: the client goes by them, too. Without a row they are
// gone.
void TakeNewCounts(GameVisit& visit);
// The story is one chain of quests. When it has changed since the last visit, the player goes on where they
// stood: what lies behind that counts as passed, without a reward, and what lies ahead opens in its turn. A
// reward that already waits is taken first.
void FindPlaceInStory(GameVisit& visit);
// Begins the story's next quest, or the assignments whose conditions are met by now, and answers them.
std::vector<QuestInfo> OpenQuests(GameVisit& visit, Data::QUEST_GROUP group);
// All missions of a group start over.
void RenewMissions(GameVisit& visit, Data::QUEST_GROUP group);

// Offers new sub quests in place of those not yet begun, and sets the next free time.
void DrawSubQuests(GameVisit& visit);
// The first free time after this one.
int64_t NextSubQuests(int64_t now);
// The quest with the columns of its row, as sub quests are sent.
QuestSubInfo SubQuest(const GameVisit& visit, const QuestInfo& quest);
