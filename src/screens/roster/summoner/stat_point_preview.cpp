/*
 * Tries out stat points on a clone, so the summoner that was passed in keeps its own values. Begin
 * makes the clone and clears the tally. Add moves one point from the clone's saveStatPoint into
 * the tally and recalculates. Renew starts over from newer data and replays the tally through Add.
 */
#include "screens/roster/summoner/stat_point_preview.h"

#include <algorithm>

namespace {

using enum Data::Abilitys;

constexpr std::pair<Data::Abilitys, int UserSetStat::*> PRIMARY[] = {{STR, &UserSetStat::STR},
                                                                     {ITL, &UserSetStat::ITL},
                                                                     {CON, &UserSetStat::CON},
                                                                     {AGI, &UserSetStat::AGI},
                                                                     {DEF, &UserSetStat::DEF}};

}  // namespace

void StatPointPreview::Begin(const SummonerData& summoner) {
    summoner_ = summoner.Clone();
    points_ = {};
}

void StatPointPreview::Renew(const SummonerData& summoner) {
    // Begin clears points_, so the tally is copied first.
    const UserSetStat chosen = points_;
    int before = summoner_->saveStatPoint;
    // Points left plus points placed give the count at the start: 3 left and 2 on STR make 5, and
    // the tally is replayed only if the new data still has 5.
    for (const auto& [stat, points] : PRIMARY) before += chosen.*points;
    Begin(summoner);
    if (summoner.saveStatPoint != before) return;
    for (const auto& [stat, points] : PRIMARY)
        for (int i = 0; i < chosen.*points; ++i) Add(stat);
}

void StatPointPreview::Add(Data::Abilitys stat) {
    const auto* primary =
        std::ranges::find(PRIMARY, stat, &std::pair<Data::Abilitys, int UserSetStat::*>::first);
    if (primary == std::end(PRIMARY) || summoner_->saveStatPoint <= 0) return;
    ++(points_.*primary->second);
    --summoner_->saveStatPoint;
    summoner_->Set(stat, summoner_->GetStates(stat) + 1);
    summoner_->CalculateStatus();
}

bool StatPointPreview::IsEmpty() const {
    return std::ranges::all_of(PRIMARY, [&](const auto& each) { return points_.*each.second == 0; });
}
