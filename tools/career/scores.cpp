/*
 * Finds for each battle of the stage table the least power at which careers win it. Try adds one
 * sample of rehearsed fights per battle at the player's present power; Print judges all samples
 * together, so Try must have run before it.
 */
#include "tools/career/scores.h"

#include <algorithm>
#include <cstdio>

#include "data/tables/rows/stages.h"
#include "tools/career/player.h"

namespace {

int BattleOf(const JsonData::Stage& row) {
    return row.m_nchellengbattleidx > 0 ? row.m_nchellengbattleidx : row.m_ncapturebattleidx.at(0);
}

}  // namespace

void Scores::Try(CareerPlayer& player) {
    constexpr int TRIES = 5;
    const int power = player.Power();
    auto fight = [&](int battle) {
        Sample sample{power, TRIES, 0};
        for (uint64_t seed = 1; seed <= TRIES; ++seed)
            sample.won += player.Rehearse({.battle = battle, .seed = seed}).state == GameState::Win;
        samples_[battle].push_back(sample);
    };
    for (const auto& [stage, row] : Tables()._StageTable->stage) fight(BattleOf(row));
    for (const auto& [battle, row] : Tables()._StageTable->bossstage) fight(battle);
}

void Scores::Print() const {
    for (const auto& [stage, row] : Tables()._StageTable->stage)
        std::printf("stage %d %d\n", stage, Of(BattleOf(row)));
    for (const auto& [battle, row] : Tables()._StageTable->bossstage)
        std::printf("bossstage %d %d\n", battle, Of(battle));
}

// 0 when nobody came so far.
int Scores::Of(int battle) const {
    std::vector<Sample> samples = samples_.at(battle);
    std::ranges::sort(samples, {}, &Sample::power);
    // Takes the samples from this power up to a fifth above it: for 1000, those to 1200. With
    // three of them, 15 fights need 13 wins, as 6 * 13 = 78 reaches 75 and 72 does not. A power of
    // 1237 is given as 1230.
    for (const Sample& least : samples) {
        int fought = 0, won = 0;
        for (const Sample& each : samples) {
            if (each.power < least.power || 5 * each.power > 6 * least.power) continue;
            fought += each.fought;
            won += each.won;
        }
        if (6 * won >= 5 * fought) return least.power / 10 * 10;
    }
    return 0;
}
