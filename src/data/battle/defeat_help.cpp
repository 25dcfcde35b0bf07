#include "data/battle/defeat_help.h"

#include <algorithm>

#include "data/battle/battle_level.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/stages.h"
#include "data/tables/static_tables.h"

using JsonData::StageTable;

double HelpAfterDefeat(const StaticTables& tables, int stage, const BeatenTeam& team) {
    constexpr int STORY = 1;
    constexpr double ENOUGH = 1.1;   // of the recommended power
    constexpr double FURTHER = 0.3;  // more for each further defeat
    constexpr double STEPS = 40;     // a doubling for each such part of it that is missing
    constexpr double MOST = 4;       // doublings
    const auto row = OrEmpty(FindRow(tables._StageTable, &StageTable::stage, stage));
    if (row->nStageType != STORY || row->m_nbattlescore <= 0) return 0;
    if (team.defeats <= 0 || team.level >= LastHelpedLevel(tables, stage)) return 0;
    const double enough = row->m_nbattlescore * (ENOUGH + FURTHER * (team.defeats - 1));
    return std::clamp(STEPS * (1 - static_cast<double>(team.power) / enough), 0.0, MOST);
}

int LastHelpedLevel(const StaticTables& tables, int stage) {
    constexpr int NORMAL = 1, LEVELS = 3;
    const auto row = OrEmpty(FindRow(tables._StageTable, &StageTable::stage, stage));
    const int boss = HighestLevelOf(tables, row->m_nchellengbattleidx);
    return boss + (row->m_btdifficulttype == NORMAL ? LEVELS : boss / 3);
}
