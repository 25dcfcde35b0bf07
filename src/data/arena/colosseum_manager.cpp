#include "data/arena/colosseum_manager.h"

#include <algorithm>
#include <cstdint>

#include "core/texts/text.h"
#include "data/tables/data_manager.h"

namespace Colosseum {

using JsonData::ArenaLeagueGrade;

void ColosseumManager::Init() {
    grade.clear();
    const auto& table = DataManager::Instance()._Arena;
    if (!table) return;
    for (const auto& [key, row] : table->ArenaLeagueGrade) {
        grade.push_back(row);
        grade.back().nIdx = key;
    }
    std::ranges::stable_sort(grade, {}, &ArenaLeagueGrade::nPreLp);
}

LpData ColosseumManager::GetLpData(int lp) const {
    LpData data;
    const auto above = std::ranges::upper_bound(grade, lp, {}, &ArenaLeagueGrade::nPreLp);
    if (above != grade.begin()) {
        const ArenaLeagueGrade& league = above[-1];
        data.key = league.nIdx;
        data.rankName = DisplayText(league.strGradeName);
        data.rankIcon = std::to_string(league.nLeagueGradeIco);
    }
    const auto shown =
        std::ranges::find_if(grade, [lp](const auto& each) { return each.nExpressMaxLp >= lp; });
    if (shown != grade.end())
        data.lp = static_cast<int>(std::clamp<int64_t>(int64_t{lp} - shown->nMinLp, 0, 100));
    return data;
}

}  // namespace Colosseum
