#pragma once

#include <vector>

#include "data/tables/find_row.h"
#include "engine/time/date_time.h"

namespace JsonData {
struct HatchConfigData;
struct HatchingStoneItemData;
}  // namespace JsonData
struct StaticTables;

constexpr int HATCH_TICKET_ITEM_INDEX = 20510001;

namespace Hatching {

// A moonstone, and the rules for its grade; null without a row.
RowRef<JsonData::HatchingStoneItemData> StoneOf(int stone);
RowRef<JsonData::HatchConfigData> RulesOf(int stone);

// Who may come out of a moonstone of that grade, unless it is known: any of these species, with equal
// chances.
std::vector<int> SpeciesOf(const StaticTables& tables, int grade);

// What it costs to finish at once: one for each minute that has begun. 0 or less once it is long over.
int PriceOfFinishing(const TimeSpan& left);

}  // namespace Hatching
