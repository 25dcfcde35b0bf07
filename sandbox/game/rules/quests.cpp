#include "sandbox/game/rules/quests.h"

#include <algorithm>
#include <map>
#include <utility>

#include "data/battle/battle_site.h"
#include "data/tables/quest_row.h"
#include "data/tables/rows/quests.h"
#include "data/tables/rows/stages.h"
#include "data/tables/static_tables.h"
#include "missions/quest_kinds.h"
#include "sandbox/game/rules/days.h"
#include "sandbox/game/visit.h"

namespace {

using namespace JsonData;
using Data::QUEST_GROUP, Data::QuestGroupOf;
using GuildUI::QuestTrigger;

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

// The quests of the story, in the order in which each opens the next.
std::vector<int> Story(const GameVisit& visit) {
    std::map<int, int> next;
    for (const auto& [index, row] : visit.tables._GuildQuestTable->mainquest)
        next.emplace(row.m_nquestopenidx, index);
    std::vector<int> story;
    for (auto each = next.find(0); each != next.end(); each = next.find(each->second))
        story.push_back(each->second);
    return story;
}

bool IsForBoss(const GameVisit& visit, int index) {
    const auto row = FindQuestRow(visit.tables, index);
    return row->GetVariableIdx() == static_cast<int>(QuestTrigger::IDXSTAGECLEAR) &&
           SiteOf(visit.tables, row->GetCheckIdx()).path;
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

// How much a player has ever done of what a kind of quest asks for.
struct Past {
    QuestTrigger trigger;
    int (*done)(const GameVisit& visit, int target);
};
// As commands have told (Remember).
template <QuestTrigger deed>
int Remembered(const GameVisit& visit, int) {
    const int* count = visit.me.deeds.Get(static_cast<int>(deed));
    return count ? *count : 0;
}
int Unknown(const GameVisit&, int) {
    return 0;
}

using enum QuestTrigger;
constexpr Past PASTS[] = {
    {STAGECLEARCNT, &Remembered<STAGECLEARCNT>},
    {CAPTURECNT, &Remembered<CAPTURECNT>},
    {HATCHCOMPLETECNT, &Remembered<HATCHCOMPLETECNT>},
    {TRAININGCNT, &Remembered<TRAININGCNT>},
    {EQUIPREINFORCECNT, &Remembered<EQUIPREINFORCECNT>},
    {EQUIPREINFORCESUCCNT, &Remembered<EQUIPREINFORCESUCCNT>},
    {COOKMAKECNT, &Remembered<COOKMAKECNT>},
    {COOKITEMUSECNT, &Remembered<COOKITEMUSECNT>},
    {DAILYCRYSTALUSECNT, &Remembered<DAILYCRYSTALUSECNT>},
    {DAILYMISSIONCOMPLETECNT, &Remembered<DAILYMISSIONCOMPLETECNT>},
    {WEEKMISSIONCOMPLETECNT, &Remembered<WEEKMISSIONCOMPLETECNT>},
    {IDXCOMPOSECNT,
     [](const GameVisit& visit, int piece) {
         const int* count = visit.me.combined.Get(piece);
         return count ? *count : 0;
     }},
    {EVOLUTIONSUCCNT,
     [](const GameVisit& visit, int) {  // accounts of before have counted attempts
         return Remembered<EVOLUTIONSUCCNT>(visit, 0) + Remembered<EVOLUTIONCNT>(visit, 0);
     }},
    {IDXSTAGECLEAR, [](const GameVisit& visit, int battle) { return int{HasWon(visit, battle)}; }},
    {SUMMONERLVVALUE, [](const GameVisit& visit, int level) { return int{visit.me.user.lv >= level}; }},
    {ALLPETLVVALUE,
     [](const GameVisit& visit, int level) {
         return int{std::ranges::any_of(visit.me.pets, [&](const auto& pet) { return pet.lv >= level; })};
     }},
    {CAPTUREIDXCNT,
     [](const GameVisit& visit, int species) {  // it may have evolved or left since
         return int{visit.me.captured.contains(species) ||
                    std::ranges::count(visit.me.pets, species, &P_PET_LIST_INFO::sidx) > 0};
     }},
    {EQUIPWEARING,
     [](const GameVisit& visit, int) {  // beside the sword with which everybody begins
         const auto isWorn = [](const auto& each) { return each.isEquip > 0; };
         return int{std::ranges::count_if(visit.me.bag.equip, isWorn) > 1};
     }},
    {BUYSKILLPOINTCNT, [](const GameVisit& visit, int) { return visit.me.user.guild_skill_point_acc; }},
    {ARENAWINCNT, [](const GameVisit& visit, int) { return visit.me.arena.wins; }},
    {MONSTERKILL, &Unknown},
    {MONSTERKILLIDX, &Unknown},
    {CAPTURESUCCNT, &Unknown},
    {BOSSSTAGECLEARCNT, &Unknown},
    {DONATECNT, &Unknown},  // battles donate what they drop, by the same command
    {PETBOOKREVOLUTIONCNT, &Unknown},
};

const Past* PastOf(int trigger) {
    const auto* past = std::ranges::find(PASTS, static_cast<QuestTrigger>(trigger), &Past::trigger);
    return past != std::end(PASTS) ? past : nullptr;
}

int EverDone(const GameVisit& visit, const QuestInfo& quest) {
    const auto row = FindQuestRow(visit.tables, quest.qidx);
    const Past* past = row ? PastOf(row->GetVariableIdx()) : nullptr;
    return past ? past->done(visit, row->GetCheckIdx()) : 0;
}

// The story asks for successes with the hammer several times, each time for new ones.
bool CountsPast(const QuestInfo& quest) {
    return GuildUI::IsOfStory(quest.qidx) && quest.variableidx != static_cast<int>(EQUIPREINFORCESUCCNT);
}

const QuestInfo& Open(GameVisit& visit, const QuestDataBase& row) {
    QuestInfo& quest = BeginQuest(visit, row.GetIndex());
    CountDeeds(visit, quest);
    return quest;
}

std::vector<QuestInfo> OpenStory(GameVisit& visit) {
    const std::vector<int> story = Story(visit);
    const auto next = std::ranges::find_if(story, [&](int index) { return !IsRewarded(visit, index); });
    if (next == story.end() || Held(visit, *next)) return {};
    const MainQuestData& row = *visit.tables._GuildQuestTable->mainquest.Get(*next);
    if (visit.me.user.lv < row.m_nquestacceptlv) return {};
    return {Open(visit, row)};
}
std::vector<QuestInfo> OpenAssignments(GameVisit& visit) {
    std::vector<QuestInfo> opened;
    for (const auto& [index, row] : visit.tables._AssignmentTable->AssignmentList)
        if (!Held(visit, index) && IsOpen(visit, row)) opened.push_back(Open(visit, row));
    return opened;
}

template <class Rows>
void BeginAll(GameVisit& visit, const Rows& rows) {
    for (const auto& [index, row] : rows) BeginQuest(visit, index);
}

}  // namespace

bool HasWon(const GameVisit& visit, int battle) {
    const GameAccount& me = visit.me;
    const BattleSite site = SiteOf(visit.tables, battle);
    if (site.challenge) return std::ranges::count(me.chores, site.challenge->nIdx) > 0;
    if (!site.isBoss) return false;
    if (site.path) return me.user.stage >= site.path->m_nidx;
    const std::vector<int>* cleared = me.labyrinth.Get(site.floor->nGroupNum);
    return cleared && std::ranges::count(*cleared, site.floor->nIdx) > 0;
}

void Remember(GameVisit& visit, QuestTrigger deed, int count) {
    visit.me.deeds[static_cast<int>(deed)] += count;
}

void CountDeeds(const GameVisit& visit, QuestInfo& quest, int64_t reported) {
    const int done = CountsPast(quest) ? EverDone(visit, quest) : 0;
    // What is reported only now was counted already when the list was asked for in between.
    if (done > 0 && done == quest.process_cnt) reported = 0;
    const int64_t count = std::max<int64_t>(quest.process_cnt + reported, done);
    quest.process_cnt = static_cast<int>(std::min<int64_t>(count, quest.process_finish_cnt));
}
bool HasPast(QuestTrigger trigger) {
    return PastOf(static_cast<int>(trigger));
}

QuestInfo& BeginQuest(GameVisit& visit, int index) {
    const auto row = Need(FindQuestRow(visit.tables, index), "quest");
    QuestInfo& quest =
        visit.me.quests.emplace_back(QuestInfo{.idx = visit.NewIdx(),
                                               .cidx = visit.me.user.cidx,
                                               .qidx = index,
                                               .quest_type = static_cast<int>(QuestGroupOf(index)),
                                               .process_finish_cnt = row->GetCheckValue(),
                                               .variableidx = row->GetVariableIdx()});
    SetDone(visit, quest, 0);
    return quest;
}

int DoneFor(const GameVisit& visit, const QuestInfo& quest) {
    const int* before = visit.me.doneBefore.Get(quest.qidx);
    return before ? EverDone(visit, quest) - *before : quest.process_cnt;
}
void SetDone(GameVisit& visit, const QuestInfo& quest, int done) {
    if (!CountsPast(quest)) visit.me.doneBefore[quest.qidx] = EverDone(visit, quest) - done;
}

void CountUnreported(GameVisit& visit) {
    for (QuestInfo& quest : visit.me.quests) {
        const int done = DoneFor(visit, quest);
        SetDone(visit, quest, done);  // some began before anybody kept count
        quest.process_cnt = std::max(quest.process_cnt, std::min(done, quest.process_finish_cnt));
    }
}

void TakeNewCounts(GameVisit& visit) {
    std::erase_if(visit.me.quests,
                  [&](const QuestInfo& quest) { return !FindQuestRow(visit.tables, quest.qidx); });
    for (QuestInfo& quest : visit.me.quests) {
        if (quest.isReward > 0) continue;
        const auto row = FindQuestRow(visit.tables, quest.qidx);
        quest.process_finish_cnt = row->GetCheckValue();
        quest.process_cnt = std::min(quest.process_cnt, quest.process_finish_cnt);
        // Something else than when it began.
        if (std::exchange(quest.variableidx, row->GetVariableIdx()) != row->GetVariableIdx())
            SetDone(visit, quest, quest.process_cnt);
    }
}

void FindPlaceInStory(GameVisit& visit) {
    const std::vector<int> story = Story(visit);
    std::vector<QuestInfo>& quests = visit.me.quests;
    auto isRewarded = [&](int index) { return IsRewarded(visit, index); };
    auto isForBoss = [&](int index) { return IsForBoss(visit, index); };
    // Errands may have moved past a boss, bosses never pass each other: the place lies between the last one
    // that was rewarded and the next.
    auto place = story.begin();
    for (auto each = place; each != story.end(); ++each)
        if (isForBoss(*each) && isRewarded(*each)) place = each + 1;
    const auto boss = std::find_if(place, story.end(), isForBoss);
    const auto end = boss == story.end() ? boss : boss + 1;
    const auto open =
        std::find_if(place, end, [&](int index) { return Held(visit, index) && !isRewarded(index); });
    if (open != end)
        place = open;
    else
        for (auto each = place; each != end; ++each)
            if (isRewarded(*each)) place = each + 1;

    // Whoever has done a quest takes its reward first, wherever the quest is now.
    const auto due = std::ranges::find_if(story, [&](int index) {
        const QuestInfo* quest = Held(visit, index);
        return quest && quest->isReward == 0 && quest->process_cnt >= quest->process_finish_cnt;
    });
    const int here = due != story.end() ? *due : place != story.end() ? *place : 0;
    std::erase_if(quests, [&](const QuestInfo& quest) {
        return QuestGroupOf(quest.qidx) == QUEST_GROUP::MAIN && quest.isReward == 0 && quest.qidx != here;
    });
    for (auto passed = story.begin(); passed != place; ++passed) {
        if (isRewarded(*passed) || *passed == here) continue;
        QuestInfo& quest = BeginQuest(visit, *passed);
        quest.process_cnt = quest.process_finish_cnt;
        quest.isReward = 1;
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
    if (group == QUEST_GROUP::MAIN) return OpenStory(visit);
    if (group == QUEST_GROUP::ASSIGNMENT) return OpenAssignments(visit);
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
    for (size_t held = QuestsOf(visit, QUEST_GROUP::SUB).size();
         held < GuildUI::SUB_QUESTS && !fitting.empty(); ++held)
        BeginQuest(visit, visit.TakeOne(fitting));
    visit.me.nextSubQuests = NextSubQuests(visit.now);
}

int64_t NextSubQuests(int64_t now) {
    constexpr int64_t SHIFT = (9 - REFRESH_HOUR) * HOUR;  // Korea is nine hours ahead
    return ((now + SHIFT) / DAY + 1) * DAY - SHIFT;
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
