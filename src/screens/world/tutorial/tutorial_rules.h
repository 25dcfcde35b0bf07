#pragma once

#include <string>

#include "data/tables/rows/config.h"
#include "data/tables/rows/quests.h"

// What holds on the first evening. The game's other tables are not there yet, so it has its own.
namespace TutorialRules {

// Young creatures appear by weights. A draw lies between 0 and the sum of them; answers 0 when there are
// none.
int SumOfChances(const JsonData::TutoConfigData& settings);
int PickYoung(const JsonData::TutoConfigData& settings, int draw);
// So many of a kind live among so many on one field, whatever luck says: its share, rounded up.
int MostOf(const JsonData::TutoConfigData& settings, int young, int all);

// In whole percent: how well the creature likes the summoner, of the most that it can.
int CapturePercent(int satisfaction, int highest);

using Ranks = OrderedMap<int, JsonData::PetPotenGradeData>;
// The letters of a growth, 1 being that of its kind; "F" below all ranks.
std::string GrowRank(const Ranks& ranks, float growth);

// A stat as players read it. It is rounded, so it may stand for several ranks.
struct StatOnCard {
    int shown = 0, book = 0;
    std::string low, high;
};
StatOnCard ReadStat(const Ranks& ranks, float base, float book, float potential);

}  // namespace TutorialRules
