/*
 * Turns total experience into a level and the progress within it, for the summoner and for pets by
 * grade. A Columns value picks the pair of table columns, so one search in Progress serves them
 * all. The last row of the table only marks the end, so HighestLevel is one less than its level.
 */
#include "data/model/pets/experience.h"

#include <algorithm>

#include "core/ratio.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/config.h"

using JsonData::ExpTableData;

namespace {

using Column = int64_t ExpTableData::*;

struct Columns {
    Column need, accumulated;
};
constexpr Columns SUMMONER{&ExpTableData::m_nsummonerneedexp, &ExpTableData::nSummonerAccExp};
constexpr Columns GRADES[] = {
    {&ExpTableData::m_nnormalneedexp, &ExpTableData::nNormalAccExp},
    {&ExpTableData::m_nrareneedexp, &ExpTableData::nRareAccExp},
    {&ExpTableData::m_nsoleneedexp, &ExpTableData::nSoleAccExp},
    {&ExpTableData::m_nheroneedexp, &ExpTableData::nHeroAccExp},
    {&ExpTableData::m_nlegendneedexp, &ExpTableData::nLegendAccExp},
    {&ExpTableData::m_nmythologyneedexp, &ExpTableData::nMythologyAccExp},
};
// Null for a grade outside 1 to 6, which the callers turn into 0 or nullopt.
const Columns* Of(int grade) {
    return grade >= 1 && grade <= 6 ? &GRADES[grade - 1] : nullptr;
}

// Takes the highest level whose accumulated sum is within the total, whatever the order of the
// rows. If levels 1, 2 and 3 start at 0, 100 and 300, a total of 150 gives level 2 with 50.
// Without a table it stays at level 1.
LevelProgress Progress(const Columns& columns, int64_t total) {
    LevelProgress reached;
    const int highest = HighestLevel();
    if (const auto& table = DataManager::Instance()._ExpTable)
        for (const auto& [level, row] : table->exptable)
            if (row.*columns.accumulated <= total && level >= reached.level && level <= highest)
                reached = {.level = level,
                           .exp = total - row.*columns.accumulated,
                           .need = level < highest ? row.*columns.need : 0};
    return reached;
}

}  // namespace

int64_t NeedExp(const ExpTableData& level, int grade) {
    const Columns* columns = Of(grade);
    return columns ? level.*columns->need : 0;
}
int64_t AccExp(const ExpTableData& level, int grade) {
    const Columns* columns = Of(grade);
    return columns ? level.*columns->accumulated : 0;
}

float LevelProgress::Fill() const {
    // The highest level has a need of 0, which gives a full bar and must not be divided by.
    return need > 0 ? std::clamp(Ratio(exp, need), 0.0f, 1.0f) : 1;
}

LevelProgress SummonerProgress(int64_t totalExp) {
    return Progress(SUMMONER, totalExp);
}
std::optional<LevelProgress> PetProgress(int grade, int64_t totalExp) {
    const Columns* columns = Of(grade);
    if (!columns) return std::nullopt;
    return Progress(*columns, totalExp);
}

int HighestLevel() {
    const auto& table = DataManager::Instance()._ExpTable;
    int end = 1;
    if (table)
        for (const auto& [level, row] : table->exptable) end = std::max(end, level);
    return end - 1;
}
