/*
 * Gathers how often a career would win battles beside the story. Try rehearses known battles
 * outside the story and bots of the arena, and adds the results under the place's name and the
 * stage reached; arena matches also feed the counts of whole teams and the longest fight. Print
 * turns what Try has gathered into a table.
 */
#include "tools/career/outings.h"

#include <algorithm>
#include <cstdio>
#include <set>

#include "app/battles/known_battles.h"
#include "core/texts/text.h"
#include "data/arena/colosseum_manager.h"
#include "data/battle/battle_site.h"
#include "data/battle/stage_kinds.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/stages.h"
#include "engine/text/format.h"
#include "tools/career/player.h"

namespace {

constexpr int TRIES = 2;  // of each career

bool IsStory(int battle) {
    const JsonData::Stage* path = SiteOf(DataManager::Instance(), battle).path;
    return path && ::IsStory(*path);
}

}  // namespace

void Outings::Try(CareerPlayer& player, int stage) {
    auto fight = [&](const std::string& place, BattleTrial trial) {
        // Made at its first use and added to when the same place and stage come again, so a
        // printed record has fights to divide by.
        Record& record = places_[place][stage];
        for (trial.seed = 1; trial.seed <= TRIES; ++trial.seed) {
            const BattleTrial::Outcome outcome = player.Rehearse(trial);
            ++record.fought;
            record.won += outcome.state == GameState::Win;
            if (!trial.isArena) continue;
            ++matches_;
            whole_ += outcome.team.called == outcome.team.size;
            rivalsWhole_ += outcome.rivals.called == outcome.rivals.size;
            longest_ = std::max(longest_, outcome.seconds);
        }
    };
    for (const KnownBattle& each : KnownBattle::All())
        if (!IsStory(each.battle))
            fight(Format("{0} {1} {2}", each.kind, each.battle, DisplayText(each.name)),
                  {.battle = each.battle});
    for (const ColosseumRankList& rival : player.ArenaRanking()) {
        if (rival.info.bot_sidx == 0) continue;
        // The trial says only that it is an arena match, so the manager has to hold this rival
        // before the fight begins.
        Colosseum::ColosseumManager::Instance().InitColosseumUserDataFromBot(rival);
        fight(Format("arena {0:00} {1}", rival.info.lv, DisplayText(rival.info.name)), {.isArena = true});
    }
}

void Outings::Print() const {
    std::set<int> stages;
    for (const auto& [place, records] : places_)
        for (const auto& [stage, record] : records) stages.insert(stage);
    std::printf("\n%-44s", "won out of ten, after stage");
    for (int stage : stages) std::printf("%6d", stage);
    for (const auto& [place, records] : places_) {
        std::printf("\n%-44s", place.c_str());
        // Whole numbers only: with two tries, one win gives 10 * 1 / 2 = 5.
        for (const auto& [stage, record] : records) std::printf("%6d", 10 * record.won / record.fought);
    }
    std::printf(
        "\n\narena: the whole team was called in %d of %d matches, that of the rival in %d; the longest took "
        "%.0f s\n",
        whole_, matches_, rivalsWhole_, static_cast<double>(longest_));
}
