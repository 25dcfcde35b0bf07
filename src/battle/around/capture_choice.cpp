/*
 * Picks the step towards a young monster from the player's option, its gauges and the dishes in
 * stock, and the dish to propose when the player feeds it.
 */
#include "battle/around/capture_choice.h"

#include <algorithm>

#include "data/tables/rows/shops.h"

CaptureChoice CaptureChoice::Of(CaptureOption option, float hunger, float satisfaction,
                                const OwnedItems<Data::CookItemData>& dishes) {
    constexpr float CONTENT = 0.5f, FULL = 1;
    constexpr int HIGHEST_TIER = 2, LEAST_LIKED = 30;
    if (option == CaptureOption::None) return {};
    if (option == CaptureOption::False) return {.act = Act::GiveUp};
    if (satisfaction >= CONTENT || hunger >= FULL) return {.act = Act::Capture};
    // Takes the first dish in the shelf's order that is in stock and passes both limits, not the
    // best one.
    const auto dish = std::ranges::find_if(dishes, [](const auto& entry) {
        const Data::CookItemData& each = *entry.second;
        return each.cnt > 0 && each.tableData->m_bttier <= HIGHEST_TIER &&
               each.tableData->m_nlike >= LEAST_LIKED;
    });
    if (dish == dishes.end()) return {.act = Act::Capture};
    return {.act = Act::Feed, .dish = dish->second};
}

int ProposedDish(const std::vector<std::shared_ptr<Data::CookItemData>>& dishes, float missing) {
    if (missing <= 0 || dishes.empty() || dishes.front()->tableData->m_nlike <= 0) return -1;
    const auto filling = std::ranges::count_if(dishes, [missing](const auto& dish) {
        return static_cast<float>(dish->tableData->m_nlike) >= missing;
    });
    // The list falls in liking, so the dishes that suffice stand in front and the last of them is
    // the smallest. With 50, 30, 10 and 25 missing, two suffice: index 1. With 60 missing none
    // does, and index 0 is the best.
    return std::max(static_cast<int>(filling) - 1, 0);
}
