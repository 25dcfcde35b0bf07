#include "data/battle/defeat_help.h"

#include <algorithm>
#include <iterator>

#include "data/battle/battle_level.h"
#include "data/battle/stage_kinds.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/stages.h"
#include "data/tables/static_tables.h"

using JsonData::StageTable;

double HelpAfterDefeat(const StaticTables& tables, int stage, const BeatenTeam& team) {
    constexpr double DOUBLINGS[] = {1, 1, 1.5, 2, 4};  // at most, after each defeat in a row
    constexpr int LAST = std::size(DOUBLINGS);
    constexpr double ENOUGH = 1.1;  // of the recommended power
    constexpr double STEPS = 10;    // a doubling for each such part of it that is missing
    const auto row = OrEmpty(FindRow(tables._StageTable, &StageTable::stage, stage));
    if (!IsStory(*row) || row->m_nbattlescore <= 0) return 0;
    if (team.defeats <= 0 || team.level >= LastHelpedLevel(tables, stage)) return 0;
    if (team.defeats == 1) {
        const double enough = ENOUGH * row->m_nbattlescore;
        return std::clamp(STEPS * (1 - static_cast<double>(team.power) / enough), 0.0, DOUBLINGS[0]);
    }
    // Nobody stands before a wall on the first evenings.
    return DOUBLINGS[IsNormal(*row) ? LAST - 1 : std::min(team.defeats, LAST) - 1];
}

int LastHelpedLevel(const StaticTables& tables, int stage) {
    constexpr int LEVELS = 3;
    const auto row = OrEmpty(FindRow(tables._StageTable, &StageTable::stage, stage));
    const int boss = HighestLevelOf(tables, row->m_nchellengbattleidx);
    return boss + (IsNormal(*row) ? LEVELS : boss / 2);
}
