/*
 * Gathers the monsters of a battle from the stage or labyrinth tables into one summary with the
 * kinds, their highest levels and the head count. OpponentsOf picks the table, InStage or OnFloor
 * walks its rows, and Add merges each group. TierForLevel stands apart and reads only the
 * equipment table.
 */
#include "data/battle/battle_level.h"

#include <algorithm>

#include "data/tables/find_row.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/stages.h"
#include "data/tables/static_tables.h"

using namespace JsonData;

namespace {

// kinds and levels are parallel, so a new kind gets its level entry at once. count is the size of
// the group, not per kind: three kinds with count 5 add 5 heads. A kind met at level 10 and then
// at 12 ends at 12.
void Add(Opponents& all, const std::vector<int>& kinds, int count, int level) {
    for (int kind : kinds) {
        const auto place = static_cast<size_t>(std::ranges::find(all.kinds, kind) - all.kinds.begin());
        if (place == all.kinds.size()) {
            all.kinds.push_back(kind);
            all.levels.push_back(0);
        }
        all.levels[place] = std::max(all.levels[place], level);
    }
    all.count += count;
    all.level = std::max(all.level, level);
}

Opponents OnFloor(const StaticTables& tables, const LabyStageData& floor) {
    Opponents all;
    const auto row =
        OrEmpty(FindRow(tables._AbyssLabyrinth, &AbyssLabyrinth::LabyBattleData, floor.nBattleDataIdx));
    Add(all, row->nMonsterIdx, row->nFirstMonster + row->nAfterMonster, floor.nMonsterLevelMax);
    if (!row->nBossIdx.empty())
        Add(all, row->nBossIdx, static_cast<int>(row->nBossIdx.size()), floor.nBossLevel);
    return all;
}

Opponents InStage(const StaticTables& tables, const BattleData& battle) {
    constexpr int CAPTURE = 2;
    Opponents all;
    const auto& stages = tables._StageTable;
    for (int wave : battle.m_nwaves)
        if (battle.m_bbattletype == CAPTURE) {
            // The wave draws from the listed kinds, so each is entered with the highest level.
            const auto drawn = OrEmpty(FindRow(stages, &StageTable::wavecapture, wave));
            Add(all, drawn->m_nmonsteridx, drawn->m_bfirstmonster + drawn->m_baftermonster,
                drawn->m_nlevelmax);
        } else {
            for (int turn : OrEmpty(FindRow(stages, &StageTable::waves, wave))->m_nturnidx) {
                const auto role = OrEmpty(FindRow(stages, &StageTable::waverole, turn));
                const std::vector<int>& levels = role->m_bmonsterlevel;
                // Here each entry is one monster; one without a level of its own counts as level
                // 0.
                for (size_t i = 0; i < role->m_nmonsterid.size(); ++i)
                    Add(all, {role->m_nmonsterid[i]}, 1, i < levels.size() ? levels[i] : 0);
            }
        }
    return all;
}

}  // namespace

int Opponents::LevelOf(int kind) const {
    // An unknown kind gets the place just past the end, hence 0.
    const auto place = static_cast<size_t>(std::ranges::find(kinds, kind) - kinds.begin());
    return place < levels.size() ? levels[place] : 0;
}

Opponents OpponentsOf(const StaticTables& tables, int battle) {
    if (const auto row = FindRow(tables._StageTable, &StageTable::battledata, battle))
        return InStage(tables, *row);
    if (const auto floor = FindRow(tables._AbyssLabyrinth, &AbyssLabyrinth::LabyStageData, battle))
        return OnFloor(tables, *floor);
    return {};
}

int HighestLevelOf(const StaticTables& tables, int battle) {
    return OpponentsOf(tables, battle).level;
}

int TierForLevel(const StaticTables& tables, int level) {
    int tier = 1;
    if (tables._EquipItems)
        for (const auto& [index, row] : tables._EquipItems->equip_items)
            if (row.m_nlimitLV <= level) tier = std::max(tier, row.m_bttier);
    return tier;
}
