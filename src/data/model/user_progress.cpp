/*
 * Takes news of quests, shops, guild skills, mail and chat into the user's lists. InitQuestList
 * builds the quest lists from the tables; UpdateQuestList then writes progress into them, adds
 * quests it does not find, and may unlock the quest that closes a chapter. Quest lookups give null
 * or false for a group without a list.
 */
#include <algorithm>

#include "core/notices.h"
#include "core/texts/text.h"
#include "data/model/model_hooks.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/quests.h"
#include "data/texts/data_string_converter.h"
#include "engine/log.h"
#include "engine/number.h"
#include "engine/text/format.h"
#include "signals/player.h"

namespace Data {

namespace {

constexpr size_t MOST_CHAT_LINES = 100;
constexpr int DAYS_WITHOUT_END = 364;  // mails that last longer show no timer

// Quests without a table row are passed over, not dereferenced. Gives the end of the list if
// nothing matches.
template <class List>
auto Find(List& list, int quest) {
    return std::ranges::find_if(list, [quest](const auto& each) {
        return each->QuestTableData && each->QuestTableData->GetIndex() == quest;
    });
}

template <class Row>
UserData::QuestList AllOf(const OrderedMap<int, Row>& rows) {
    UserData::QuestList list;
    for (const auto& [key, row] : rows) list.push_back(std::make_shared<QuestData>(key));
    return list;
}

}  // namespace

// Starts from nothing, so progress recorded earlier is lost: it has to run before the updates. A
// table that is not loaded leaves its groups without a list.
void UserData::InitQuestList() {
    _QuestDataList.clear();
    const DataManager& tables = DataManager::Instance();
    if (const auto& quests = tables._GuildQuestTable) {
        _QuestDataList[QUEST_GROUP::DAILY] = AllOf(quests->dailymission);
        _QuestDataList[QUEST_GROUP::WEEKLY] = AllOf(quests->weekmission);
        _QuestDataList[QUEST_GROUP::MONTHLY] = AllOf(quests->monthmission);
    }
    if (const auto& assignments = tables._AssignmentTable)
        _QuestDataList[QUEST_GROUP::ASSIGNMENT] = AllOf(assignments->AssignmentList);
}

void UserData::UpdateQuestList(QUEST_GROUP group, const QuestInfo& info, bool isAnswerToReport) {
    QuestList* list = GetQuestList(group);
    const auto found = list ? Find(*list, info.qidx) : QuestList::iterator();
    std::shared_ptr<QuestData> quest;
    bool isMoved = true;
    if (list && found != list->end()) {
        quest = *found;
        // Progress is capped before it is compared: with a maximum of 10, counts of 12 and then 14
        // both give 10, and the second is no move.
        const int count = std::min(quest->CheckValueMax, info.process_cnt);
        isMoved = count != quest->CheckValue;
        quest->SetCheckValue(count);
        if (quest->QuestType == QUEST_GROUP::ASSIGNMENT) {
            // Needs a move, so a repeated report of a finished assignment shows no second toast.
            if (isMoved && quest->isComplete() && info.isReward == 0)
                Notices::ShowToast(Format(DisplayText("{0}을(를) 완료 하였습니다."),
                                          quest->QuestTableData->GetQuestTitle()));
        } else if (quest->QuestType < QUEST_GROUP::ASSIGNMENT && count < quest->CheckValueMax) {
            // Takes a quest that was already rewarded back into progress when its count starts
            // over; a reward in the same info still wins below.
            quest->QuestState = QuestData::PROCESSING;
        }
    } else {
        quest = std::make_shared<QuestData>(info.qidx);
        if (!quest->QuestTableData) return;  // logged; it could never be found again
        quest->SetCheckValue(std::min(quest->CheckValueMax, info.process_cnt));
        _QuestDataList[group].push_back(quest);
    }
    if (info.isReward >= 1)
        quest->QuestState = QuestData::REWARD;
    else if (!quest->isComplete())
        quest->QuestState = QuestData::PROCESSING;

    if (group == QUEST_GROUP::ASSIGNMENT) ChapterOpenCheck(info.qidx);
    // Skipped when an answer to a report left the capped count as it was; a new quest counts as
    // moved.
    if (ModelHooks::QuestClearCheck && (isMoved || !isAnswerToReport)) ModelHooks::QuestClearCheck(info.qidx);
}

// The chapter's nRewardGroup is the index of its closing quest. One update of an assignment in the
// chapter is enough to open it; states other than LOCK are left, so a rewarded quest is not
// reopened.
void UserData::ChapterOpenCheck(int assignment) {
    const auto& table = DataManager::Instance()._AssignmentTable;
    const auto row = FindRow(table, &JsonData::AssignmentTable::AssignmentList, assignment);
    if (!row) return;
    const auto chapter = FindRow(table, &JsonData::AssignmentTable::AssignmentConfig, row->nAssginmentGroup);
    QuestList* list = GetQuestList(QUEST_GROUP::ASSIGNMENT);
    if (!chapter || !list) return;
    const auto closing = Find(*list, chapter->nRewardGroup);
    if (closing != list->end() && (*closing)->QuestState == QuestData::LOCK)
        (*closing)->QuestState = QuestData::PROCESSING;
}

void UserData::DeleteQuest(QUEST_GROUP group, int quest) {
    QuestList* list = GetQuestList(group);
    if (!list) return;
    const auto found = Find(*list, quest);
    if (found != list->end()) list->erase(found);
}

std::shared_ptr<QuestData> UserData::GetQuest(QUEST_GROUP group, int quest) const {
    const QuestList* list = _QuestDataList.Get(group);
    if (!list) return nullptr;
    const auto found = Find(*list, quest);
    return found != list->end() ? *found : nullptr;
}

// True as soon as one quest of the group is complete, not when all are.
bool UserData::CompleteQuestCheck(QUEST_GROUP group) const {
    const QuestList* list = _QuestDataList.Get(group);
    return list && std::ranges::any_of(*list, [](const auto& quest) { return quest->isComplete(); });
}

void UserData::UpdateShopItem(const ShopConfigInfo& config, std::vector<ShopItem> entries, int leftTime) {
    // A known shop is refilled in place, so holders of its pointer see the new entries.
    std::shared_ptr<ShopData>& shop = _ShopList[static_cast<SHOP_GROUP>(config.m_nshopgroup)];
    if (shop)
        shop->SetShopData(config, std::move(entries), leftTime);
    else
        shop = std::make_shared<ShopData>(config, std::move(entries), leftTime);
}

void UserData::UpdateShopItemCount(const LimitItemInfo& info) {
    const auto* shop = _ShopList.Get(static_cast<SHOP_GROUP>(info.m_nshopgroup));
    ShopItemInfo* entry = shop ? (*shop)->ShopItemList.Get(info.m_nidx) : nullptr;
    if (entry) entry->BuyCount = info.buy_cnt;
}

void UserData::UpdataGuildSkillList(const OrderedMap<int, int>& levels) {
    const auto& table = DataManager::Instance()._GuildSkillTable;
    // The skills are built on the first call that finds the table. Levels for unknown keys are
    // dropped, and skills absent from levels keep theirs.
    if (_GUildSkillData.empty() && table)
        for (const auto& [key, row] : table->guildskillpassive)
            _GUildSkillData[key] = std::make_shared<GuildSkillData>(key);
    for (const auto& [key, level] : levels)
        if (const auto* skill = _GUildSkillData.Get(key)) (*skill)->Level = level;
}

void UserData::UpdateMailList(const MailInfo& info) {
    const auto kind = FindRow(DataManager::Instance()._GlobalConfigureTable,
                              &JsonData::GlobalConfigureTable::MailLimit, info.mail_type);
    if (!kind) {
        Log::Warning("A mail of an unknown kind is not shown: ", info.mail_type);
        return;
    }
    OrderedMap<int, int> rewards;
    for (const MailItem& item : info.itemList) {
        int& count = rewards[item.sidx];
        // Entries with the same sidx merge: 10 and 20 become one reward of 30. The sum is made in
        // double, as it could overflow an int.
        count = ToInt(static_cast<double>(count) + item.cnt);
    }
    auto mail = std::make_shared<MailData>(info.m_idx, kind->GetTitle(), kind->GetWord(), kind->GetInfo(),
                                           rewards, info.regdt, ConvertTimestampToDateTime(info.expire));
    // A limit of 364 days still shows a timer, 365 does not.
    if (kind->m_nday > DAYS_WITHOUT_END) mail->SetNotimer();
    AddMailList(std::move(mail));
}

void UserData::AddChatMsg(ChatData chat) {
    std::vector<ChatData>* lines = _ChatList.Get(chat.ChatGroup);
    if (!lines) {
        _ChatList[chat.ChatGroup].push_back(std::move(chat));
        return;
    }
    // The oldest line goes before the new one is added, which holds the list at 100.
    if (lines->size() >= MOST_CHAT_LINES) lines->erase(lines->begin());
    // Raised before the move below, which may empty Text; a listener that reads the list does not
    // find the new line yet.
    if (!chat.Sender.empty()) TopRightSignals::refreshChatLine.Raise(chat.Text);
    lines->push_back(std::move(chat));
}

}  // namespace Data
