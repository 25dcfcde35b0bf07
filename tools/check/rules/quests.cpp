/*
 * Finds quests that a player could never finish or would need much luck for. CheckQuests first
 * looks at numbers and triggers, then at the creatures on the paths, the order in which quests
 * open, and last at how often a wanted creature turns up. CheckQuestTargets stands apart and asks
 * whether the things that quests name exist. Both go through the lists in QUESTS, take the keys as
 * text from RowsView and turn to FindQuestRow for the parsed quest.
 */
#include <algorithm>
#include <cmath>
#include <numeric>
#include <set>

#include "core/kinds.h"
#include "data/battle/battle_level.h"
#include "data/battle/battle_site.h"
#include "data/tables/find_row.h"
#include "data/tables/item_row.h"
#include "data/tables/quest_row.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/quests.h"
#include "data/tables/rows/stages.h"
#include "missions/mission_rules.h"
#include "tools/check/faults.h"

namespace {

using namespace JsonData;

constexpr double SELDOM = 0.2;  // of the fights

// How often a young one of the species watches a battle.
double ShareOfYoung(const StaticTables& tables, const BattleData& battle, int species) {
    // Weights and ids belong together by position, and the loop ends with the shorter list. With
    // weights 30 and 69, the first for this species, and m_nnochance 40000, the share is 0.6 * 30
    // / 100 = 0.18.
    const std::vector<int>&weights = battle.m_btyoungmonsterchance, &young = battle.m_nyoungmonsterid;
    int weight = 0;
    for (size_t i = 0; i < std::min(weights.size(), young.size()); ++i)
        if (OrEmpty(FindRow(tables._PetTable, &PetTable::youngmonster, young[i]))->m_npointtoidx == species)
            weight += weights[i];
    constexpr double ALL = 100000;
    // Starting at 1 also keeps the sum above 0 when there are no weights, so the share is then 0.
    const int sum = std::accumulate(weights.begin(), weights.end(), 1);  // one draw brings nobody
    return (1 - battle.m_nnochance / ALL) * weight / sum;
}

// Some battles have waves that are always the same.
bool IsInWave(const StaticTables& tables, int wave, int monster) {
    // The way goes from the wave to its turns, from each turn to its role, and there to the
    // monsters; one match in any turn is enough.
    const auto turns = OrEmpty(FindRow(tables._StageTable, &StageTable::waves, wave));
    return std::ranges::any_of(turns->m_nturnidx, [&](int turn) {
        const auto role = OrEmpty(FindRow(tables._StageTable, &StageTable::waverole, turn));
        return std::ranges::count(role->m_nmonsterid, monster) > 0;
    });
}

// How often a monster is among those that a battle draws.
double ShareOfMonster(const StaticTables& tables, const BattleData& battle, int monster) {
    double without = 1;
    for (int wave : battle.m_nwaves) {
        if (IsInWave(tables, wave, monster)) return 1;
        const auto row = OrEmpty(FindRow(tables._StageTable, &StageTable::wavecapture, wave));
        // There is nothing to draw from, and kinds would be 0 in the division below.
        if (row->m_nmonsteridx.empty()) continue;
        const auto kinds = static_cast<double>(row->m_nmonsteridx.size());
        const auto wanted = static_cast<double>(std::ranges::count(row->m_nmonsteridx, monster));
        // A monster listed once among 4, with 1 first draw and 2 after it, stays away with 0.75 to
        // the power of 3, about 0.42. One that fills the list gives 0 to the power of the draws,
        // which std::pow makes 1 when there are none, so a wave without draws does not count as a
        // meeting.
        without *= std::pow(1 - wanted / kinds, row->m_bfirstmonster + row->m_baftermonster);
    }
    return 1 - without;
}

// On the first path on which the creature comes; there any of the path's battles may begin, and one more
// waits at its end. 0: on none.
double ShareOfFights(const StaticTables& tables, int creature,
                     double (*shareOf)(const StaticTables&, const BattleData&, int)) {
    // CheckQuests chooses what is measured: ShareOfYoung for captures, ShareOfMonster for kills.
    auto share = [&](int battle) {
        return shareOf(tables, *OrEmpty(FindRow(tables._StageTable, &StageTable::battledata, battle)),
                       creature);
    };
    for (const auto& [key, path] : tables._StageTable->stage) {
        double sum = 0;
        for (int battle : path.m_ncapturebattleidx) sum += share(battle);
        // The mean over the path's battles: shares of 0.3, 0 and 0 give 0.1. A sum above 0 proves
        // that the list is not empty. Paths further on are not looked at, even if the creature is
        // more frequent there.
        if (sum > 0) return sum / static_cast<double>(path.m_ncapturebattleidx.size());
        if (const double atItsEnd = share(path.m_nchellengbattleidx); atItsEnd > 0) return atItsEnd;
    }
    return 0;
}

// Which quests a player comes to, one after the other: those that wait for each other never open.
void CheckOrder(const RowsView& rows, const StaticTables& tables, TableFaultList& faults) {
    std::set<int> done = {0};  // stands for "nothing"
    auto areDone = [&](const std::vector<int>& before) {
        return std::ranges::all_of(before, [&](int quest) { return done.contains(quest); });
    };
    const AssignmentTable& table = *tables._AssignmentTable;
    auto isOpen = [&](int index, const AssignmentListData& row) {
        const AssignmentConfigData* chapter = table.AssignmentConfig.Get(row.nAssginmentGroup);
        if (!chapter || !areDone(row.m_nquestopenidx)) return false;
        const bool isOthersDone = std::ranges::all_of(table.AssignmentList, [&](const auto& other) {
            return other.second.nAssginmentGroup != row.nAssginmentGroup || other.first == index ||
                   done.contains(other.first);
        });
        // The reward of a chapter comes last: with quests 1, 2 and 3 and the reward 3, it opens
        // once 1 and 2 are done. The quest itself is left out of the question above, or it would
        // wait for itself.
        if (index == chapter->nRewardGroup && !isOthersDone) return false;
        // An earlier chapter is over when its reward is done; a number without a chapter holds
        // nothing up.
        return std::ranges::all_of(chapter->nGroupRefer, [&](int before) {
            const AssignmentConfigData* earlier = table.AssignmentConfig.Get(before);
            return !earlier || done.contains(earlier->nRewardGroup);
        });
    };
    // Rounds go on until one adds nothing, and a quest counts as done as soon as it can open. If 5
    // waits for 9 and 9 for 0, with 5 first in the table, round one adds 9, round two 5, round
    // three nothing. The set only grows, so this comes to an end.
    for (size_t before = 0; before != done.size();) {
        before = done.size();
        for (const auto& [index, row] : tables._GuildQuestTable->mainquest)
            if (done.contains(row.m_nquestopenidx)) done.insert(index);
        for (const auto& [index, row] : table.AssignmentList)
            if (isOpen(index, row)) done.insert(index);
    }
    // A quest may open one main quest at most. If two wait for the same one, the second in the
    // table is reported.
    std::set<int> openers;
    for (const auto& [index, row] : tables._GuildQuestTable->mainquest)
        if (!openers.insert(row.m_nquestopenidx).second)
            faults.Add(*rows.Find("c_guildquest.mainquest"), std::to_string(index),
                       "opens together with another one: the story is one chain");
    for (const char* name : {"c_guildquest.mainquest", "c_Assignment.AssignmentList"})
        for (const RowsView::Row& row : rows.Find(name)->rows)
            if (!done.contains(std::stoi(row.key)))
                faults.Add(*rows.Find(name), row.key, "never opens: what it waits for waits for it");
}

// Whoever walks up to a creature meets it: any of the map's battles may follow, so each brings all who walk
// there.
void CheckWalkers(const RowsView& rows, const StaticTables& tables, TableFaultList& faults) {
    // All walkers of a path are gathered first, then each of its battles is asked for each of
    // them. If battle A brings kinds 1 and 2 and battle B only 1, then 2 is reported for B.
    // Nothing less than 1 will do as a share: 0.99 is still a fault.
    for (const auto& [key, path] : tables._StageTable->stage) {
        std::set<int> walkers;
        for (int battle : path.m_ncapturebattleidx)
            for (int kind : OpponentsOf(tables, battle).kinds) walkers.insert(kind);
        for (int battle : path.m_ncapturebattleidx)
            for (int kind : walkers)
                if (ShareOfMonster(tables,
                                   *OrEmpty(FindRow(tables._StageTable, &StageTable::battledata, battle)),
                                   kind) < 1)
                    faults.Add(*rows.Find("c_stagetable.stage"), std::to_string(key),
                               std::to_string(kind) + " walks there, and battle " + std::to_string(battle) +
                                   " may be without it");
    }
    // Those of a floor are drawn from as well, but only the listed ones are sure to come.
    for (const auto& [key, battle] : tables._AbyssLabyrinth->LabyBattleData)
        for (int kind : battle.nMonsterIdx)
            if (std::ranges::count(battle.nBossIdx, kind) == 0)
                faults.Add(*rows.Find("c_AbyssLabyrinth.LabyBattleData"), std::to_string(key),
                           std::to_string(kind) + " walks there, and the battle may be without it");
}

// Made from a literal, so data() ends with a zero and can stand as a C string in QUESTS. As a
// string_view it lets CheckTriggers compare a name by its text instead of its address.
constexpr std::string_view CHAPTERS = "c_Assignment.AssignmentList";
// In the order of their groups.
constexpr const char* QUESTS[] = {"c_guildquest.mainquest",    "c_guildquest.subquest",
                                  "c_guildquest.dailymission", "c_guildquest.weekmission",
                                  "c_guildquest.monthmission", CHAPTERS.data()};

// A quest is found by its number alone, which begins with its group.
void CheckGroups(const RowsView& rows, TableFaultList& faults) {
    for (int group = 1; const char* name : QUESTS) {
        if (const RowsView::Map* map = rows.Find(name))
            for (const RowsView::Row& each : map->rows)
                if (static_cast<int>(Data::QuestGroupOf(std::stoi(each.key))) != group)
                    faults.Add(*map, each.key,
                               "quests of this list have numbers from " +
                                   std::to_string(group * Data::KIND_STEP) + " on");
        // Outside the if, so that a list that is not loaded does not shift the numbers of those
        // after it.
        ++group;
    }
}

// A quest whose trigger nobody counts stands there for ever, and the story behind it. Only the reward of a
// chapter waits for nothing.
void CheckTriggers(const RowsView& rows, const StaticTables& tables, TableFaultList& faults) {
    std::set<int> counted;
    for (const GuildUI::MissionRule& rule : GuildUI::MissionRules())
        counted.insert(static_cast<int>(rule.trigger));
    for (const char* name : QUESTS) {
        const RowsView::Map* map = rows.Find(name);
        if (!map) continue;
        for (const RowsView::Row& each : map->rows) {
            const auto quest = FindQuestRow(tables, std::stoi(each.key));
            // Trigger 0 passes only in the list of chapters; elsewhere it must be counted like the
            // others.
            if (!quest || (quest->GetVariableIdx() == 0 && name == CHAPTERS)) continue;
            if (!counted.contains(quest->GetVariableIdx()))
                faults.Add(*map, each.key,
                           "m_variableidx: nothing counts for " + std::to_string(quest->GetVariableIdx()) +
                               ", so it never ends; what counts stands in src/missions/mission_rules.cpp");
        }
    }
}

// What quests ask for by its number, with their first and last trigger. The creatures that shall be met in a
// fight are looked for there.
struct Target {
    // Both ends belong to the range; a single trigger stands in both.
    GuildUI::QuestTrigger first, last;
    const char* what;
    bool (*isThere)(const StaticTables& tables, int number);
};

bool IsBattle(const StaticTables& tables, int number) {
    const BattleSite site = SiteOf(tables, number);
    return site.path || site.floor || site.challenge;
}
// Looks in pettable, not in youngmonster, whose rows only point to a species.
bool IsSpecies(const StaticTables& tables, int number) {
    return FindRow(tables._PetTable, &PetTable::pettable, number) != nullptr;
}
bool IsItem(const StaticTables& tables, int number) {
    return FindItemRow(tables, Data::ItemTypeOf(number), number) != nullptr;
}

using enum GuildUI::QuestTrigger;
// Ranges follow the values of the enumerators, not the levels in their names, as the one from LV40
// to LV15 shows. A trigger that lies between two ends is checked too, so moving enumerators
// changes what is checked.
constexpr Target TARGETS[] = {
    {IDXSTAGECLEAR, IDXSTAGECLEAR, "battle", &IsBattle},
    {ITEMGETIDX, ITEMGETIDX, "item", &IsItem},
    {BUYITEMIDXCNT, BUYITEMIDXCNT, "item", &IsItem},
    {EQUIPREINFORCEIDX, EQUIPREINFORCEIDX, "item", &IsItem},
    {IDXCOMPOSECNT, IDXCOMPOSECNT, "item", &IsItem},
    {HATCHINGMONSTER, HATCHINGMONSTER, "species", &IsSpecies},
    {CHIDXGRADESSCNT, CHIDXGRADEFCNT, "species", &IsSpecies},
    {LV10SUMMONCNT, LV80SUMMONCNT, "species", &IsSpecies},
    {LV15CHIDXGRADECCNT, LV25CHIDXGRADEBMCNT, "species", &IsSpecies},
    {LV40CHIDXGRADEBPCNT, LV15CHIDXGRADEBPCNT, "species", &IsSpecies},
    {PETBOOKREVOLUTIONCNT, PETBOOKREVOLUTIONCNT, "species", &IsSpecies},
    {PETREBIRTHCNT, PETREBIRTHCNT, "species", &IsSpecies},
    {EVOSUCIDXCNT, EVOSUCIDXCNT, "species", &IsSpecies},
    {FORKEVOSUCIDXCNT, FORKEVOSUCIDXCNT, "species", &IsSpecies},
};

}  // namespace

// A quest for what does not exist never ends.
void CheckQuestTargets(const RowsView& rows, const StaticTables& tables, TableFaultList& faults) {
    for (const char* name : QUESTS)
        for (const RowsView::Row& each : rows.Find(name)->rows) {
            const auto quest = FindQuestRow(tables, std::stoi(each.key));
            if (!quest) continue;  // its number is wrong
            const auto trigger = static_cast<GuildUI::QuestTrigger>(quest->GetVariableIdx());
            const int number = quest->GetCheckIdx();
            // A trigger in none of the ranges passes without a look at its number.
            for (const Target& target : TARGETS)
                if (target.first <= trigger && trigger <= target.last && !target.isThere(tables, number))
                    faults.Add(*rows.Find(name), each.key,
                               "m_ncheckidx: there is no " + std::string(target.what) + " " +
                                   std::to_string(number));
        }
}

// Nobody should need luck for a quest that wants a certain creature, nor wait for one for ever.
void CheckQuests(const RowsView& rows, const StaticTables& tables, TableFaultList& faults) {
    CheckGroups(rows, faults);
    CheckTriggers(rows, tables, faults);
    // The checks from here on read these three tables without asking again.
    if (!tables._StageTable || !tables._PetTable || !tables._AbyssLabyrinth) return;
    CheckWalkers(rows, tables, faults);
    if (tables._AssignmentTable && tables._GuildQuestTable) CheckOrder(rows, tables, faults);
    for (const char* name : QUESTS) {
        const RowsView::Map* map = rows.Find(name);
        if (!map) continue;
        for (const RowsView::Row& each : map->rows) {
            const auto quest = FindQuestRow(tables, std::stoi(each.key));
            // Without a quest the trigger is 0. The line below must then move on, since quest is
            // used after it without a test: neither of the two triggers may have the value 0.
            const auto trigger = static_cast<GuildUI::QuestTrigger>(quest ? quest->GetVariableIdx() : 0);
            if (trigger != CAPTUREIDXCNT && trigger != MONSTERKILLIDX) continue;
            const int creature = quest->GetCheckIdx();
            const double share =
                ShareOfFights(tables, creature, trigger == CAPTUREIDXCNT ? &ShareOfYoung : &ShareOfMonster);
            // A creature that no path brings has the share 0 and is reported too. The text is
            // rounded: 0.196 fails and reads 20 of 100.
            if (share < SELDOM)
                faults.Add(*map, each.key,
                           "its creature " + std::to_string(creature) + " comes in only " +
                               std::to_string(std::lround(100 * share)) + " of 100 fights");
        }
    }
}
