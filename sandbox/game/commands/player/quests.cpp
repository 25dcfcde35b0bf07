// Quests, missions and assignments: lists, progress, rewards, and new sub quests.

#include <algorithm>

#include "data/tables/find_row.h"
#include "data/tables/quest_row.h"
#include "data/tables/rows/quests.h"
#include "data/tables/static_tables.h"
#include "missions/quest_kinds.h"
#include "net/commands/guild.h"
#include "net/commands/progress.h"
#include "sandbox/game/commands/families.h"
#include "sandbox/game/rules/levels.h"
#include "sandbox/game/rules/quests.h"

namespace {

using namespace JsonData;
using Data::QUEST_GROUP;

OrderedMap<int, QuestSubInfo> SubQuests(const GameVisit& visit) {
    OrderedMap<int, QuestSubInfo> quests;
    for (const QuestInfo& quest : QuestsOf(visit, QUEST_GROUP::SUB))
        quests[quest.qidx] = SubQuest(visit, quest);
    return quests;
}

P_GUILD_QUEST_LIST_RESULT ListQuests(GameVisit& visit, const P_GUILD_QUEST_LIST& ask) {
    const QUEST_GROUP group = GroupOf(ask.type);
    P_GUILD_QUEST_LIST_RESULT result;
    if (group == QUEST_GROUP::SUB) {
        result.last_refresh_time = visit.now;
        result.refresh_left_time = visit.me.nextSubQuests - visit.now;
        result.data = SubQuests(visit);
    } else {
        OpenQuests(visit, group);
        for (QuestInfo& quest : visit.me.quests) CountDeeds(visit, quest);
        result.quest_list = QuestsOf(visit, group);
    }
    return result;
}

P_USER_SUBQUEST_REFRESH_RESULT RefreshSubQuests(GameVisit& visit, const P_USER_SUBQUEST_REFRESH&) {
    const std::vector<QuestInfo> held = QuestsOf(visit, QUEST_GROUP::SUB);
    if (held.size() >= GuildUI::SUB_QUESTS && std::ranges::count(held, 0, &QuestInfo::process_cnt) == 0)
        Refuse("all sub quests are under way");
    const bool isFree = visit.me.nextSubQuests <= visit.now;
    const auto price = OrEmpty(FindRow(visit.tables._GuildQuestTable, &GuildQuestTable::subquestconfig, 1));
    if (!isFree) visit.Pay(price->m_nitemtype, price->m_nbuymoney);
    DrawSubQuests(visit);
    return {.last_refresh_time = visit.now,
            .refresh_left_time = visit.me.nextSubQuests - visit.now,
            .data = SubQuests(visit),
            .user_info = visit.me.user,
            .free = isFree};
}

QuestInfo* Find(GameVisit& visit, int index) {
    const auto quest = std::ranges::find(visit.me.quests, index, &QuestInfo::qidx);
    return quest != visit.me.quests.end() ? &*quest : nullptr;
}

// Clients report that something was cooked, not how many dishes, and once more for each food that went into
// it.
int64_t Counted(GameVisit& visit, const QuestInfo& quest, int reported) {
    if (quest.variableidx != static_cast<int>(GuildUI::QuestTrigger::COOKMAKECNT)) return reported;
    std::vector<int>& know = visit.me.knowDish;
    if (std::ranges::count(know, quest.qidx) > 0) return 0;
    know.push_back(quest.qidx);
    return int64_t{reported} * visit.me.newDishes;
}

P_USER_MISSION_UPDATE_RESULT Progress(GameVisit& visit, const P_USER_MISSION_UPDATE& ask) {
    QuestInfo* quest = Find(visit, ask.mission_sidx);
    // A refusal would open a message in the middle of play.
    if (!quest || ask.count < 0) return {};
    CountDeeds(visit, *quest, Counted(visit, *quest, ask.count));
    if (GroupOf(ask.type) == QUEST_GROUP::SUB) return {.quest = SubQuest(visit, *quest)};
    return {.mission_info = *quest};
}

// Assignments name their rewards in a table of their own, and hand them out by mail.
void RewardAssignment(GameVisit& visit, const AssignmentListData& assignment) {
    std::vector<MailItem> goods;
    for (const auto& [key, row] : visit.tables._AssignmentTable->AssignmentReward)
        if (row.nGroupIdx == assignment.nRewardGroup)
            goods.push_back({GameVisit::Goods(row.nItemType, row.nItemIdx), row.nItemCnt});
    visit.Mail(MailKind::Assignment, std::move(goods));
}

void RewardQuest(GameVisit& visit, const QuestDataBase& row) {
    ItemList gained;
    for (const QuestReward& reward : RewardsOf(row))
        visit.Give(GameVisit::Goods(static_cast<int>(reward.type), reward.index), reward.count, gained);
    EarnExp(visit, row.GetRewarrdExp());
}

QuestResultInfo Rewarded(const GameVisit& visit, const QuestInfo& quest) {
    const QuestSubInfo row = SubQuest(visit, quest);
    return {.m_nidx = row.m_nidx,
            .m_variableidx = row.m_variableidx,
            .m_ncheckidx = row.m_ncheckidx,
            .m_ncheckvalue = row.m_ncheckvalue,
            .m_bitemtype1 = row.m_bitemtype1,
            .m_ncleargold1 = row.m_ncleargold1,
            .m_bitemtype2 = row.m_bitemtype2,
            .m_npointitemidx2 = row.m_npointitemidx2,
            .m_nitemcount2 = row.m_nitemcount2,
            .m_strquestname = row.m_strquestname};
}

P_USER_MISSION_REWARD_RESULT Reward(GameVisit& visit, const P_USER_MISSION_REWARD& ask) {
    QuestInfo* quest = Find(visit, ask.mission_sidx);
    if (!quest) Refuse("the player has no such quest");
    const auto row = Need(FindQuestRow(visit.tables, quest->qidx), "quest");
    if (quest->isReward > 0) Refuse("its reward has been taken");
    if (quest->process_cnt < quest->process_finish_cnt) Refuse("it is not done");
    quest->isReward = 1;
    const QuestInfo taken = *quest;
    const QUEST_GROUP group = GroupOf(ask.type);
    if (group == QUEST_GROUP::DAILY) Remember(visit, GuildUI::QuestTrigger::DAILYMISSIONCOMPLETECNT);
    if (group == QUEST_GROUP::WEEKLY) Remember(visit, GuildUI::QuestTrigger::WEEKMISSIONCOMPLETECNT);
    if (const auto* assignment = dynamic_cast<const AssignmentListData*>(row.get()))
        RewardAssignment(visit, *assignment);
    else
        RewardQuest(visit, *row);

    P_USER_MISSION_REWARD_RESULT result;
    if (group == QUEST_GROUP::SUB) {
        result.mission_info = Rewarded(visit, taken);
        std::erase_if(visit.me.quests, [&](const QuestInfo& each) { return each.qidx == taken.qidx; });
    } else {
        result.mission_db_info = taken;
        std::vector<QuestInfo> opened = OpenQuests(visit, group);
        if (group == QUEST_GROUP::MAIN && !opened.empty()) {
            result.new_mission_info = opened.front();
            opened.erase(opened.begin());
        }
        if (!opened.empty()) result.newMissions = std::move(opened);
    }
    result.user_info = visit.me.user;
    return result;
}

}  // namespace

const GameCommands QUEST_COMMANDS{
    Command<&ListQuests>(),
    Command<&RefreshSubQuests>(),
    Command<&Progress>(),
    Command<&Reward>(),
};
