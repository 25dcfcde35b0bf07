#pragma once

#include <memory>
#include <vector>

#include "core/kinds.h"
#include "engine/time/date_time.h"
#include "net/protocol.h"

struct QuestData;

namespace GuildUI {

// The kinds of quests, and how requests call them. The guild's own come first, in the order of its tabs.
struct QuestKind {
    Data::QUEST_GROUP group;
    QUEST_TYPE type;
};
inline constexpr QuestKind QUEST_KINDS[] = {
    {Data::QUEST_GROUP::MAIN, QUEST_TYPE::MAIN},
    {Data::QUEST_GROUP::SUB, QUEST_TYPE::SUB},
    {Data::QUEST_GROUP::DAILY, QUEST_TYPE::DAILY},
    {Data::QUEST_GROUP::WEEKLY, QUEST_TYPE::WEEKLY},
    {Data::QUEST_GROUP::MONTHLY, QUEST_TYPE::MONTHLY},
    {Data::QUEST_GROUP::ASSIGNMENT, QUEST_TYPE::ASSIGNMENT},
};
QUEST_TYPE RequestTypeOf(Data::QUEST_GROUP group);

// Whether a quest waits until it is done. All others make room for new ones.
constexpr bool IsOfStory(int quest) {
    const Data::QUEST_GROUP group = Data::QuestGroupOf(quest);
    return group == Data::QUEST_GROUP::MAIN || group == Data::QUEST_GROUP::ASSIGNMENT;
}

// When the missions of a day, a week or a month make room for new ones, on the server's clock.
DateTime EndOfMissions(Data::QUEST_GROUP group, const DateTime& now);

// How many sub quests the guild offers at a time.
constexpr size_t SUB_QUESTS = 4;

// A reward of one of the guild's own quests waits. Assignments have a window of their own.
bool HasGuildReward();

// As the guild's board shows them: finished ones first, then by their number.
std::vector<std::shared_ptr<QuestData>> InBoardOrder(std::vector<std::shared_ptr<QuestData>> quests);

}  // namespace GuildUI
