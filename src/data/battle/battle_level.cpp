#include "data/battle/battle_level.h"

#include <algorithm>

#include "data/tables/find_row.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/stages.h"
#include "data/tables/static_tables.h"

using namespace JsonData;

namespace {

void Add(Opponents& all, const std::vector<int>& kinds, int count, int level) {
    for (int kind : kinds)
        if (std::ranges::find(all.kinds, kind) == all.kinds.end()) all.kinds.push_back(kind);
    all.count += count;
    all.level = std::max(all.level, level);
}

}  // namespace

Opponents OpponentsOf(const StaticTables& tables, int battle) {
    Opponents all;
    if (const auto floor = FindRow(tables._AbyssLabyrinth, &AbyssLabyrinth::LabyStageData, battle)) {
        const auto row =
            OrEmpty(FindRow(tables._AbyssLabyrinth, &AbyssLabyrinth::LabyBattleData, floor->nBattleDataIdx));
        Add(all, row->nMonsterIdx, row->nFirstMonster + row->nAfterMonster, floor->nMonsterLevelMax);
        if (!row->nBossIdx.empty())
            Add(all, row->nBossIdx, static_cast<int>(row->nBossIdx.size()), floor->nBossLevel);
        return all;
    }
    constexpr int CAPTURE = 2;
    const auto& stages = tables._StageTable;
    const auto row = OrEmpty(FindRow(stages, &StageTable::battledata, battle));
    for (int wave : row->m_nwaves)
        if (row->m_bbattletype == CAPTURE) {
            const auto drawn = OrEmpty(FindRow(stages, &StageTable::wavecapture, wave));
            Add(all, drawn->m_nmonsteridx, drawn->m_bfirstmonster + drawn->m_baftermonster,
                drawn->m_nlevelmax);
        } else {
            for (int turn : OrEmpty(FindRow(stages, &StageTable::waves, wave))->m_nturnidx) {
                const auto role = OrEmpty(FindRow(stages, &StageTable::waverole, turn));
                const std::vector<int>& levels = role->m_bmonsterlevel;
                Add(all, role->m_nmonsterid, static_cast<int>(role->m_nmonsterid.size()),
                    levels.empty() ? 0 : std::ranges::max(levels));
            }
        }
    return all;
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
