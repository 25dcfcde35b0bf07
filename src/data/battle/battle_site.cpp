/*
 * Finds the place a battle belongs to by searching the stage, labyrinth and daily tables in that
 * order; the first match wins and no match gives an empty site. The pointers in the result lead
 * into the tables, which must outlive it.
 */
#include "data/battle/battle_site.h"

#include <algorithm>

#include "data/tables/rows/stages.h"
#include "data/tables/static_tables.h"

BattleSite SiteOf(const StaticTables& tables, int battle) {
    if (battle == 0) return {};  // stands for "none" in the rows
    if (tables._StageTable)
        for (const auto& [index, path] : tables._StageTable->stage) {
            const bool isBoss = path.m_nchellengbattleidx == battle;
            if (isBoss || std::ranges::count(path.m_ncapturebattleidx, battle) > 0)
                return {.path = &path, .isBoss = isBoss};
        }
    if (tables._AbyssLabyrinth)
        for (const auto& [index, floor] : tables._AbyssLabyrinth->LabyStage)
            if (floor.nNStageIdx == battle || floor.nBStageIdx == battle)
                return {.floor = &floor, .isBoss = floor.nBStageIdx == battle};
    if (tables._DailyStage)
        for (const auto& [index, challenge] : tables._DailyStage->DailyStage)
            if (challenge.nBattleDataIdx == battle) return {.challenge = &challenge};
    return {};
}

std::vector<int> GoodsOnFloor(const JsonData::LabyStage& floor, int battle) {
    constexpr int TREASURE = 20610010;  // the scroll that the altar of variation asks for
    std::vector<int> goods = floor.nItemIdx;
    // Only the boss battle of the floor keeps TREASURE; erasing works on the copy, so the table
    // row is untouched.
    if (battle != floor.nBStageIdx) std::erase(goods, TREASURE);
    return goods;
}
