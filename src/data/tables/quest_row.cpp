/*
 * Finds the row of a quest from its index alone, and lists what such a row gives. The index yields
 * a group, and the group picks one of six finders, five in the guild quest table and one in the
 * assignment table. Rewards are read through the common base, so they work for a row of any group.
 */
#include "data/tables/quest_row.h"

#include "data/tables/rows/quests.h"
#include "data/tables/static_tables.h"

namespace {

using namespace JsonData;

template <auto Table, auto Member>
RowRef<QuestDataBase> FindQuest(const StaticTables& tables, int index) {
    return FindRow(tables.*Table, Member, index);
}

// By quest group from 1.
constexpr RowRef<QuestDataBase> (*FINDERS[])(const StaticTables& tables, int index) = {
    &FindQuest<&StaticTables::_GuildQuestTable, &GuildQuestTable::mainquest>,
    &FindQuest<&StaticTables::_GuildQuestTable, &GuildQuestTable::subquest>,
    &FindQuest<&StaticTables::_GuildQuestTable, &GuildQuestTable::dailymission>,
    &FindQuest<&StaticTables::_GuildQuestTable, &GuildQuestTable::weekmission>,
    &FindQuest<&StaticTables::_GuildQuestTable, &GuildQuestTable::monthmission>,
    &FindQuest<&StaticTables::_AssignmentTable, &AssignmentTable::AssignmentList>,
};

}  // namespace

RowRef<QuestDataBase> FindQuestRow(const StaticTables& tables, int index) {
    const int group = static_cast<int>(Data::QuestGroupOf(index));
    // Groups 1 to 6 use FINDERS[0] to FINDERS[5]; 0 or 7 would reach outside the array and gives
    // null instead.
    if (group < 1 || group > static_cast<int>(std::size(FINDERS))) return nullptr;
    return FINDERS[group - 1](tables, index);
}

std::vector<QuestReward> RewardsOf(const QuestDataBase& quest) {
    auto kind = [](int number) { return static_cast<Data::ITEM_TYPE>(number); };
    // Money comes before items, and this order survives the removal below.
    std::vector<QuestReward> rewards = {
        {kind(quest.GetRewardMoneyType_1()), 0, quest.GetRewardMoney_1()},
        {kind(quest.GetRewardMoneyType_2()), 0, quest.GetRewardMoney_2()},
        {kind(quest.GetRewardItemType_1()), quest.GetRewardItemIndex_1(), quest.GetRewardItemCount_1()},
        {kind(quest.GetRewardItemType_2()), quest.GetRewardItemIndex_2(), quest.GetRewardItemCount_2()}};
    // An unused place is known by its count of 0, whatever its type says.
    std::erase_if(rewards, [](const QuestReward& reward) { return reward.count == 0; });
    return rewards;
}
