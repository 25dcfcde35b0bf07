#include <algorithm>
#include <cmath>
#include <numeric>

#include "data/tables/find_row.h"
#include "data/tables/quest_row.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/quests.h"
#include "data/tables/rows/stages.h"
#include "missions/quest_trigger.h"
#include "tools/check/faults.h"

namespace {

using namespace JsonData;

constexpr double SELDOM = 0.2;  // of the fights

// How often a young one of the species watches a battle.
double ShareOfYoung(const StaticTables& tables, const BattleData& battle, int species) {
    const std::vector<int>&weights = battle.m_btyoungmonsterchance, &young = battle.m_nyoungmonsterid;
    int weight = 0;
    for (size_t i = 0; i < std::min(weights.size(), young.size()); ++i)
        if (OrEmpty(FindRow(tables._PetTable, &PetTable::youngmonster, young[i]))->m_npointtoidx == species)
            weight += weights[i];
    constexpr double ALL = 100000;
    const int sum = std::accumulate(weights.begin(), weights.end(), 1);  // one draw brings nobody
    return (1 - battle.m_nnochance / ALL) * weight / sum;
}

// How often a monster is among those that a battle draws.
double ShareOfMonster(const StaticTables& tables, const BattleData& battle, int monster) {
    double without = 1;
    for (int wave : battle.m_nwaves) {
        const auto row = OrEmpty(FindRow(tables._StageTable, &StageTable::wavecapture, wave));
        if (row->m_nmonsteridx.empty()) continue;
        const auto kinds = static_cast<double>(row->m_nmonsteridx.size());
        const auto wanted = static_cast<double>(std::ranges::count(row->m_nmonsteridx, monster));
        without *= std::pow(1 - wanted / kinds, row->m_bfirstmonster + row->m_baftermonster);
    }
    return 1 - without;
}

// On the first path on which the creature comes; there any of the path's battles may begin. 0: on none.
double ShareOfFights(const StaticTables& tables, int creature,
                     double (*shareOf)(const StaticTables&, const BattleData&, int)) {
    for (const auto& [key, path] : tables._StageTable->stage) {
        double sum = 0;
        for (int battle : path.m_ncapturebattleidx)
            sum += shareOf(tables, *OrEmpty(FindRow(tables._StageTable, &StageTable::battledata, battle)),
                           creature);
        if (sum > 0) return sum / static_cast<double>(path.m_ncapturebattleidx.size());
    }
    return 0;
}

}  // namespace

// Nobody should need luck for a quest that wants a certain creature.
void CheckQuests(const RowsView& rows, const StaticTables& tables, TableFaultList& faults) {
    using enum GuildUI::QuestTrigger;
    if (!tables._StageTable || !tables._PetTable) return;
    for (const char* name :
         {"c_guildquest.mainquest", "c_guildquest.subquest", "c_guildquest.dailymission",
          "c_guildquest.weekmission", "c_guildquest.monthmission", "c_Assignment.AssignmentList"}) {
        const RowsView::Map* map = rows.Find(name);
        if (!map) continue;
        for (const RowsView::Row& each : map->rows) {
            const auto quest = FindQuestRow(tables, std::stoi(each.key));
            const auto trigger = static_cast<GuildUI::QuestTrigger>(quest ? quest->GetVariableIdx() : 0);
            if (trigger != CAPTUREIDXCNT && trigger != MONSTERKILLIDX) continue;
            const int creature = quest->GetCheckIdx();
            const double share =
                ShareOfFights(tables, creature, trigger == CAPTUREIDXCNT ? &ShareOfYoung : &ShareOfMonster);
            if (share > 0 && share < SELDOM)
                faults.Add(*map, each.key,
                           "its creature " + std::to_string(creature) + " comes in only " +
                               std::to_string(std::lround(100 * share)) + " of 100 fights");
        }
    }
}
