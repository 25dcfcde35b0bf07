#pragma once

#include "data/tables/find_row.h"
#include "engine/time/date_time.h"

namespace JsonData {
struct HatchConfigData;
struct HatchingStoneItemData;
}  // namespace JsonData

namespace Hatching {

// A moonstone, and the rules for its grade; null without a row.
RowRef<JsonData::HatchingStoneItemData> StoneOf(int stone);
RowRef<JsonData::HatchConfigData> RulesOf(int stone);

// What it costs to finish at once: one for each minute that has begun. 0 or less once it is long over.
int PriceOfFinishing(const TimeSpan& left);

}  // namespace Hatching
