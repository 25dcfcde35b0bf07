#pragma once

#include <optional>
#include <vector>

#include "data/tables/rows/arena.h"

struct ColosseumRankList;

// What follows from the arena's tables and answers alone.
namespace ArenaRules {

// The part of all fights that was won, 0 to 1.
float WinRate(int wins, int losses, int draws);

// A pet of a rival's team as others may see it.
struct TeamPet {
    int species = 0, level = 0;
    bool operator==(const TeamPet&) const = default;
};
constexpr TeamPet UNSEEN{999998, 1};  // has nobody's face
// Three pets in the order in which they enter, and nobody's face for a fourth. None when the tables do not
// know the rival.
std::optional<std::vector<TeamPet>> TeamOf(const ColosseumRankList& rival, const JsonData::Arena& tables);

// A league rewards the first promotion to it, each day and each week: the key of what it gives; 0: nothing.
constexpr int FIRST_PROMOTION = 1;
int FindReward(const JsonData::Arena& tables, int league, int type);
std::vector<JsonData::ArenaRewardListData> GoodsOf(const JsonData::Arena& tables, int reward);

}  // namespace ArenaRules
