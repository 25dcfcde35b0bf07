#include <algorithm>

#include "data/tables/data_manager.h"
#include "data/tables/rows/quests.h"
#include "handlers/steps.h"
#include "missions/quest_kinds.h"
#include "net/commands/guild.h"
#include "net/commands/progress.h"
#include "signals/guild.h"
#include "signals/interface.h"

// Quests, missions and assignments.
namespace MessageProc::Quests {

namespace {

using Data::QUEST_GROUP, Data::QuestGroupOf;

constexpr int BASIC_COURSE = 601025;  // the assignment that ends it

QuestInfo InfoOf(const QuestSubInfo& quest) {
    return {.qidx = quest.m_nidx, .process_cnt = quest.proccess_cnt};
}

void Update(const QuestInfo& quest) {
    User().UpdateQuestList(QuestGroupOf(quest.qidx), quest);
}

const JsonData::AssignmentListData* AssignmentOf(const QuestData& quest) {
    return dynamic_cast<const JsonData::AssignmentListData*>(quest.QuestTableData.get());
}

void Advance(int assignment, int count) {
    Follow(
        ::P_USER_MISSION_UPDATE{.mission_sidx = assignment, .type = QUEST_TYPE::ASSIGNMENT, .count = count},
        LoadingOption::Small);
}

// Each chapter has an assignment that counts its rewarded ones.
void SendChapterClearQuest(int clearIndex) {
    const auto& table = DataManager::Instance()._AssignmentTable;
    const auto row = FindRow(table, &JsonData::AssignmentTable::AssignmentList, clearIndex);
    if (!row || !User().GetQuest(QUEST_GROUP::ASSIGNMENT, clearIndex)) return;
    const auto chapter = FindRow(table, &JsonData::AssignmentTable::AssignmentConfig, row->nAssginmentGroup);
    if (chapter && chapter->nRewardGroup != clearIndex) Advance(chapter->nRewardGroup, 1);
}

// Makes up for reports that were lost.
void CatchUpChapters() {
    const auto& table = DataManager::Instance()._AssignmentTable;
    const auto* list = User().GetQuestList(QUEST_GROUP::ASSIGNMENT);
    if (!table || !list) return;
    for (const auto& [chapter, config] : table->AssignmentConfig) {
        int rewarded = 0;
        const QuestData* closing = nullptr;
        for (const auto& quest : *list) {
            const auto* row = AssignmentOf(*quest);
            if (!row || row->nAssginmentGroup != chapter) continue;
            if (row->m_nidx == config.nRewardGroup)
                closing = quest.get();
            else
                rewarded += quest->QuestState == QuestData::REWARD;
        }
        if (closing && closing->CheckValue < rewarded)
            Advance(config.nRewardGroup, rewarded - closing->CheckValue);
    }
}

// Those of a group that are no longer there.
template <class IsThere>  // bool(int quest)
void DropQuests(QUEST_GROUP group, IsThere isThere) {
    if (auto* list = User().GetQuestList(group))
        std::erase_if(*list, [&](const auto& quest) { return !isThere(quest->QuestTableData->GetIndex()); });
}
void DropSubQuests(const OrderedMap<int, QuestSubInfo>& offered) {
    DropQuests(QUEST_GROUP::SUB, [&](int index) {
        return std::ranges::any_of(offered, [index](const auto& entry) {
            return entry.second.m_nidx == index && entry.second.isReward == 0;
        });
    });
}
// The guild's own of a day, a week or a month.
void DropMissions(QUEST_TYPE type, const std::vector<QuestInfo>& present) {
    for (const GuildUI::QuestKind& kind : GuildUI::QUEST_KINDS)
        if (kind.type == type && kind.group >= QUEST_GROUP::DAILY && kind.group <= QUEST_GROUP::MONTHLY)
            DropQuests(kind.group,
                       [&](int index) { return std::ranges::count(present, index, &QuestInfo::qidx) > 0; });
}

void P_GUILD_QUEST_LIST(const P_GUILD_QUEST_LIST_RESULT& answer, const ::P_GUILD_QUEST_LIST& request) {
    bool hasAssignments = false;
    if (answer.quest_list) DropMissions(request.type, *answer.quest_list);
    if (answer.quest_list)
        for (const QuestInfo& quest : *answer.quest_list) {
            const QUEST_GROUP group = QuestGroupOf(quest.qidx);
            hasAssignments |= group == QUEST_GROUP::ASSIGNMENT;
            if (group != QUEST_GROUP::ASSIGNMENT && quest.isReward != 0)
                User().DeleteQuest(group, quest.qidx);
            else
                Update(quest);
        }
    if (answer.data) {
        if (request.type == QUEST_TYPE::SUB) DropSubQuests(*answer.data);
        for (const auto& [key, quest] : *answer.data)
            if (quest.isReward == 0) Update(InfoOf(quest));
        User()._FreeQuestRefreshTime = NextFreeRefresh(answer);
    }
    if (hasAssignments) CatchUpChapters();
    GuildQuestMainSignals::RefreshQuestList.Raise();
}

void P_USER_SUBQUEST_REFRESH(const P_USER_SUBQUEST_REFRESH_RESULT& answer) {
    if (answer.data) {
        if (auto* list = User().GetQuestList(QUEST_GROUP::SUB)) list->clear();
        for (const auto& [key, quest] : *answer.data) User().UpdateQuestList(QUEST_GROUP::SUB, InfoOf(quest));
    }
    SetUserInfo(answer.user_info, TELL_MISSIONS);
    User()._FreeQuestRefreshTime = NextFreeRefresh(answer);
    GuildQuestMainSignals::RefreshQuestList.Raise();
}

void P_USER_MISSION_UPDATE(const P_USER_MISSION_UPDATE_RESULT& answer) {
    auto update = [](const QuestInfo& quest) {
        User().UpdateQuestList(QuestGroupOf(quest.qidx), quest, true);
    };
    if (answer.mission_info) update(*answer.mission_info);
    if (answer.quest) update(InfoOf(*answer.quest));
    Raise(GuildQuestMainSignals::RefreshQuestList, AssignmentMainSignals::RefreshAssignmentList,
          TopObjectSignals::RefreshRedDot);
}

// A rewarded quest leaves its list; the guild's board shows it once more.
void Finish(int quest) {
    const QUEST_GROUP group = QuestGroupOf(quest);
    if (auto done = User().GetQuest(group, quest))
        GuildQuestMainSignals::CompleteQuestData.Raise(std::move(done));
    User().DeleteQuest(group, quest);
}

// A quest of any kind but the sub quests.
void RewardQuest(const QuestInfo& quest) {
    const QUEST_GROUP group = QuestGroupOf(quest.qidx);
    if (group != QUEST_GROUP::ASSIGNMENT) {
        Finish(quest.qidx);
        if (group != QUEST_GROUP::SUB) GuildQuestManager::QuestCheck(group);
        return;
    }
    Update(quest);
    SendChapterClearQuest(quest.qidx);
    ShowLine("보상을 메일함에서 수령 해주세요.");
    AskForMail();
    SendEvent("achievement_complete", {{"qidx", std::to_string(quest.qidx)}});
}

void RewardSubQuest(int quest) {
    const QUEST_GROUP group = QuestGroupOf(quest);
    if (group != QUEST_GROUP::ASSIGNMENT) {
        Finish(quest);
        if (group == QUEST_GROUP::SUB) GuildQuestManager::QuestCheck(group);
    }
    const auto* left = User().GetQuestList(group);
    if (left && left->empty()) Follow(::P_GUILD_QUEST_LIST{.type = QUEST_TYPE::SUB});
}

void P_USER_MISSION_REWARD(const P_USER_MISSION_REWARD_RESULT& answer) {
    if (answer.mission_db_info) RewardQuest(*answer.mission_db_info);
    if (answer.mission_info) RewardSubQuest(answer.mission_info->m_nidx);
    if (answer.new_mission_info) Update(*answer.new_mission_info);
    if (answer.newMissions)
        for (const QuestInfo& quest : *answer.newMissions) Update(quest);
    FollowForGoods(P_USER_ASSET_INFO());  // rewards may be items
    SetUserInfo(answer.user_info, SILENTLY);
    Raise(AssignmentMainSignals::RefreshAssignmentList, TopObjectSignals::RefreshRedDot);
    if (answer.mission_db_info && answer.mission_db_info->qidx == BASIC_COURSE) Global().ShowAppReviewPopup();
}

const AnswerHandlers handlers{
    {HttpProtocol::P_GUILD_QUEST_LIST, &P_GUILD_QUEST_LIST},
    {HttpProtocol::P_USER_SUBQUEST_REFRESH, &P_USER_SUBQUEST_REFRESH},
    {HttpProtocol::P_USER_MISSION_UPDATE, &P_USER_MISSION_UPDATE},
    {HttpProtocol::P_USER_MISSION_REWARD, &P_USER_MISSION_REWARD},
};

}  // namespace

}  // namespace MessageProc::Quests
