/*
 * Finds what a battle costs from the row of its stage. UsualPriceOf chooses the table by the
 * battle type, and for the stage and boss tables Ask decides between tickets and action points; a
 * labyrinth floor takes points and a daily stage tickets. PriceOf then applies the percentage to
 * the points.
 */
#include "data/battle/battle_price.h"

#include "data/battle/stage_kinds.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/stages.h"
#include "data/tables/static_tables.h"

using namespace JsonData;

namespace {

// `points` is paid in tickets where the stage asks for them.
EntryPrice Ask(int stageType, int ticket, int points, int tickets) {
    // Only one of the two prices is filled; the other stays 0.
    const auto type = static_cast<StageType>(stageType);
    if (type == StageType::EVENT || type == StageType::SPECIAL) return {.ticket = ticket, .tickets = tickets};
    return {.points = points};
}

std::optional<EntryPrice> UsualPriceOf(const StaticTables& tables, BattleType type, int stage) {
    switch (type) {
        case BattleType::Chellenge:
        case BattleType::Capture:
        case BattleType::Gate: {
            const auto row = FindRow(tables._StageTable, &StageTable::stage, stage);
            if (!row) return std::nullopt;
            const bool isCapture = type == BattleType::Capture;
            const bool isEvent = row->nStageType == static_cast<int>(StageType::EVENT);
            // A capture has its own points, while the ticket count depends on the stage: an event
            // takes it from m_btuseapcapture, even for a challenge.
            return Ask(row->nStageType, row->nUseItemIdx,
                       isCapture ? row->m_btuseapcapture : row->m_btuseapchelleng,
                       isEvent ? row->m_btuseapcapture : row->m_btuseapchelleng);
        }
        case BattleType::Boss: {
            const auto row = FindRow(tables._StageTable, &StageTable::bossstage, stage);
            if (!row) return std::nullopt;
            return Ask(row->nStageType, row->nUseItemIdx, row->m_btuseapchelleng, row->m_btuseapchelleng);
        }
        case BattleType::Labyrinth: {
            const auto row = FindRow(tables._AbyssLabyrinth, &AbyssLabyrinth::LabyStageData, stage);
            if (!row) return std::nullopt;
            return EntryPrice{.points = row->nUseAp};
        }
        case BattleType::DailyStage: {
            const auto row = FindRow(tables._DailyStage, &DailyStageF::DailyStage, stage);
            if (!row) return std::nullopt;
            return EntryPrice{.ticket = row->nUseItemIdx, .tickets = row->nUseAp};
        }
    }
    return std::nullopt;
}

}  // namespace

std::optional<EntryPrice> PriceOf(const StaticTables& tables, BattleType type, int stage, int energy) {
    std::optional<EntryPrice> price = UsualPriceOf(tables, type, stage);
    // Whole numbers round down: 7 points at 50 percent are 350 / 100 = 3. Tickets are not reduced.
    if (price && energy > 0) price->points = price->points * energy / 100;
    return price;
}
