#include "data/battle/battle_level.h"

#include <algorithm>

#include "data/tables/find_row.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/stages.h"
#include "data/tables/static_tables.h"

using namespace JsonData;

int HighestLevelOf(const StaticTables& tables, int battle) {
    if (const auto floor = FindRow(tables._AbyssLabyrinth, &AbyssLabyrinth::LabyStageData, battle))
        return floor->nMonsterLevelMax;
    const auto& stages = tables._StageTable;
    const auto row = FindRow(stages, &StageTable::battledata, battle);
    int level = 1;
    for (int wave : row ? row->m_nwaves : std::vector<int>()) {
        if (const auto drawn = FindRow(stages, &StageTable::wavecapture, wave))
            level = std::max(level, drawn->m_nlevelmax);
        if (const auto fixed = FindRow(stages, &StageTable::waves, wave))
            for (int turn : fixed->m_nturnidx)
                if (const auto role = FindRow(stages, &StageTable::waverole, turn))
                    for (int each : role->m_bmonsterlevel) level = std::max(level, each);
    }
    return level;
}

int TierForLevel(const StaticTables& tables, int level) {
    int tier = 1;
    if (tables._EquipItems)
        for (const auto& [index, row] : tables._EquipItems->equip_items)
            if (row.m_nlimitLV <= level) tier = std::max(tier, row.m_bttier);
    return tier;
}
