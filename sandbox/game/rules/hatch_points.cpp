#include "sandbox/game/rules/hatch_points.h"

#include <algorithm>

#include "data/tables/rows/pets.h"
#include "data/tables/static_tables.h"
#include "engine/time/date_time.h"
#include "sandbox/game/visit.h"

bool IsRunning(const GameVisit& visit, const JsonData::HatchPointGroupData& event) {
    const DateTime now = GameVisit::ClockAt(visit.now);
    return DateTime::Parse(event.dtOpen).value_or(now) <= now &&
           now < DateTime::Parse(event.dtClose).value_or(now);
}

std::vector<HatcherPointsInfo>& HatchPoints(GameVisit& visit) {
    auto& points = visit.me.hatchPoints;
    for (const auto& [group, row] : visit.tables._HatchTable->HatchPointGroup)
        if (std::ranges::find(points, group, &HatcherPointsInfo::hr_group) == points.end())
            points.push_back({.hr_idx = visit.NewIdx(), .hr_group = group, .hr_cidx = visit.me.user.cidx});
    return points;
}

void CountHatch(GameVisit& visit) {
    for (HatcherPointsInfo& points : HatchPoints(visit)) {
        const auto* event = visit.tables._HatchTable->HatchPointGroup.Get(points.hr_group);
        if (!event || !IsRunning(visit, *event)) continue;
        ++points.hr_point;
        ++points.hr_total_point;
    }
}
