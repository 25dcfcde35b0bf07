#include "sandbox/game/rules/quests.h"

#include <algorithm>

#include "data/tables/quest_row.h"
#include "data/tables/rows/quests.h"
#include "data/tables/rows/stages.h"
#include "data/tables/static_tables.h"
#include "sandbox/game/rules/days.h"
#include "sandbox/game/visit.h"

namespace {

using namespace JsonData;
using Data::QUEST_GROUP, Data::QuestGroupOf;
using GuildUI::QuestTrigger;

constexpr int OFFERED = 4;           // sub quests at a time
constexpr int64_t REFRESH_HOUR = 4;  // of sub quests, in Korea
constexpr int64_t HOUR = 3600;

const QuestInfo* Held(const GameVisit& visit, int index) {
    auto found = std::ranges::find(visit.me.quests, index, &QuestInfo::qidx);
    return found == visit.me.quests.end() ? nullptr : &*found;
}
// Quest 0 stands for "nothing".
bool IsRewarded(const GameVisit& visit, int index) {
    const QuestInfo* quest = Held(visit, index);
    return index == 0 || (quest && quest->isReward > 0);
}

bool IsOpen(const GameVisit& visit, const MainQuestData& row) {
    return visit.me.user.lv >= row.m_nquestacceptlv && IsRewarded(visit, row.m_nquestopenidx);
}
bool IsOpen(const GameVisit& visit, const AssignmentListData& row) {
    const auto& chapters = visit.tables._AssignmentTable->AssignmentConfig;
    const AssignmentConfigData* chapter = chapters.Get(row.nAssginmentGroup);
    if (!chapter || row.m_nquestopenidx.empty()) return false;
    const bool isChapterOpen = std::ranges::all_of(chapter->nGroupRefer, [&](int before) {
        const AssignmentConfigData* earlier = chapters.Get(before);
        return IsRewarded(visit, earlier ? earlier->nRewardGroup : 0);
    });
    return isChapterOpen &&
           std::ranges::all_of(row.m_nquestopenidx, [&](int index) { return IsRewarded(visit, index); });
}

// How much of it was done before it opened.
int DoneBefore(const GameVisit& visit, const QuestDataBase& row) {
    constexpr int PER_STAGE = 10;
    const int target = row.GetCheckIdx(), stage = target / PER_STAGE;
    const GameAccount& me = visit.me;
    auto deeds = [&me](QuestTrigger deed) {
        const int* count = me.deeds.Get(static_cast<int>(deed));
        return count ? *count : 0;
    };
    const auto trigger = static_cast<QuestTrigger>(row.GetVariableIdx());
    switch (trigger) {
        case QuestTrigger::IDXSTAGECLEAR:  // whoever has won that battle on its path is not sent back there
            return visit.tables._StageTable->stage.contains(stage) && me.user.stage >= stage;
        case QuestTrigger::SUMMONERLVVALUE:
            return me.user.lv >= target;
        case QuestTrigger::ALLPETLVVALUE:
            return std::ranges::any_of(me.pets, [&](const auto& pet) { return pet.lv >= target; });
        case QuestTrigger::CAPTUREIDXCNT:  // it may have evolved or left since
            return me.captured.contains(target) ||
                   std::ranges::count(me.pets, target, &P_PET_LIST_INFO::sidx) > 0;
        case QuestTrigger::EVOLUTIONSUCCNT:  // accounts of before have counted attempts
            return deeds(QuestTrigger::EVOLUTIONSUCCNT) + deeds(QuestTrigger::EVOLUTIONCNT);
        case QuestTrigger::EQUIPWEARING:  // beside the sword with which everybody begins
            return std::ranges::count_if(me.bag.equip, [](const auto& each) { return each.isEquip > 0; }) > 1;
        case QuestTrigger::BUYSKILLPOINTCNT:
            return me.user.guild_skill_point_acc;
        case QuestTrigger::ARENAWINCNT:
            return me.arena.wins;
        default:
            return deeds(trigger);
    }
}

template <class Rows>
std::vector<QuestInfo> Open(GameVisit& visit, const Rows& rows) {
    std::vector<QuestInfo> opened;
    for (const auto& [index, row] : rows) {
        if (Held(visit, index) || !IsOpen(visit, row)) continue;
        QuestInfo& quest = BeginQuest(visit, index);
        quest.process_cnt = std::min(DoneBefore(visit, row), quest.process_finish_cnt);
        opened.push_back(quest);
    }
    return opened;
}

template <class Rows>
void BeginAll(GameVisit& visit, const Rows& rows) {
    for (const auto& [index, row] : rows) BeginQuest(visit, index);
}

}  // namespace

void Remember(GameVisit& visit, QuestTrigger deed, int count) {
    visit.me.deeds[static_cast<int>(deed)] += count;
}

QuestInfo& BeginQuest(GameVisit& visit, int index) {
    const auto row = Need(FindQuestRow(visit.tables, index), "quest");
    return visit.me.quests.emplace_back(QuestInfo{.idx = visit.NewIdx(),
                                                  .cidx = visit.me.user.cidx,
                                                  .qidx = index,
                                                  .quest_type = static_cast<int>(QuestGroupOf(index)),
                                                  .process_finish_cnt = row->GetCheckValue(),
                                                  .variableidx = row->GetVariableIdx()});
}

void TakeNewCounts(GameVisit& visit) {
    for (QuestInfo& quest : visit.me.quests) {
        const auto row = FindQuestRow(visit.tables, quest.qidx);
        if (!row || quest.isReward > 0) continue;
        quest.process_finish_cnt = row->GetCheckValue();
        quest.process_cnt = std::min(quest.process_cnt, quest.process_finish_cnt);
    }
}

QUEST_GROUP GroupOf(QUEST_TYPE type) {
    constexpr QUEST_GROUP GROUPS[] = {QUEST_GROUP::MAIN,    QUEST_GROUP::DAILY, QUEST_GROUP::WEEKLY,
                                      QUEST_GROUP::MONTHLY, QUEST_GROUP::SUB,   QUEST_GROUP::ASSIGNMENT};
    if (type < QUEST_TYPE::MAIN || type >= QUEST_TYPE::MAX) Refuse("there is no such kind of quest");
    return GROUPS[static_cast<size_t>(type)];
}

std::vector<QuestInfo> QuestsOf(const GameVisit& visit, QUEST_GROUP group) {
    std::vector<QuestInfo> quests;
    std::ranges::copy_if(visit.me.quests, std::back_inserter(quests),
                         [&](const QuestInfo& quest) { return QuestGroupOf(quest.qidx) == group; });
    return quests;
}

std::vector<QuestInfo> OpenQuests(GameVisit& visit, QUEST_GROUP group) {
    if (group == QUEST_GROUP::MAIN) return Open(visit, visit.tables._GuildQuestTable->mainquest);
    if (group == QUEST_GROUP::ASSIGNMENT) return Open(visit, visit.tables._AssignmentTable->AssignmentList);
    return {};
}

void RenewMissions(GameVisit& visit, QUEST_GROUP group) {
    std::erase_if(visit.me.quests, [&](const QuestInfo& quest) { return QuestGroupOf(quest.qidx) == group; });
    const GuildQuestTable& table = *visit.tables._GuildQuestTable;
    if (group == QUEST_GROUP::DAILY) BeginAll(visit, table.dailymission);
    if (group == QUEST_GROUP::WEEKLY) BeginAll(visit, table.weekmission);
    if (group == QUEST_GROUP::MONTHLY) BeginAll(visit, table.monthmission);
}

void DrawSubQuests(GameVisit& visit) {
    std::vector<int> fitting;  // those that go do not come back at once
    for (const auto& [index, row] : visit.tables._GuildQuestTable->subquest)
        if (row.m_nlevelmin <= visit.me.user.lv && visit.me.user.lv <= row.m_nlevelmax && !Held(visit, index))
            fitting.push_back(index);
    std::erase_if(visit.me.quests, [](const QuestInfo& quest) {
        return QuestGroupOf(quest.qidx) == QUEST_GROUP::SUB && quest.process_cnt == 0;
    });
    for (size_t held = QuestsOf(visit, QUEST_GROUP::SUB).size(); held < OFFERED && !fitting.empty(); ++held)
        BeginQuest(visit, visit.TakeOne(fitting));
    // Korea is nine hours ahead.
    const int64_t refreshes = (visit.now + (9 - REFRESH_HOUR) * HOUR) / DAY + 1;
    visit.me.nextSubQuests = refreshes * DAY - (9 - REFRESH_HOUR) * HOUR;
}

QuestSubInfo SubQuest(const GameVisit& visit, const QuestInfo& quest) {
    const SubQuestData* row = visit.tables._GuildQuestTable->subquest.Get(quest.qidx);
    if (!row) Refuse("there is no such sub quest");
    return {.m_nidx = row->m_nidx,
            .m_nlevelmin = row->m_nlevelmin,
            .m_nlevelmax = row->m_nlevelmax,
            .m_variableidx = row->m_variableidx,
            .m_ncheckidx = row->m_ncheckidx,
            .m_ncheckvalue = row->m_ncheckvalue,
            .m_bitemtype1 = row->m_bitemtype1,
            .m_ncleargold1 = row->m_ncleargold1,
            .m_bitemtype2 = row->m_bitemtype2,
            .m_npointitemidx2 = row->m_npointitemidx2,
            .m_nitemcount2 = row->m_nitemcount2,
            .m_bitemtype3 = row->m_bitemtype3,
            .m_ncontributepoint3 = row->m_ncontributepoint3,
            .m_nrewordexp4 = row->m_nrewordexp4,
            .m_strquestname = row->m_strquestname,
            .proccess_cnt = quest.process_cnt,
            .isReward = quest.isReward};
}
