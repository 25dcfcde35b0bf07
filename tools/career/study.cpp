// What somebody does who looks for the place and the team with which a fight teaches most.
#include <algorithm>
#include <iterator>
#include <ranges>
#include <utility>

#include "data/tables/rows/stages.h"
#include "tools/career/player.h"
#include "tools/career/time_taken.h"

// The latest of these fields with their bosses, as far as they are beaten, and each open floor with its
// keeper.
std::vector<CareerPlayer::Place> CareerPlayer::OpenPlaces(const std::vector<int>& stages) const {
    constexpr ptrdiff_t LATEST = 4;
    std::vector<Place> places;
    for (auto stage = stages.end() - std::min(LATEST, std::ssize(stages)); stage != stages.end(); ++stage) {
        places.push_back(PathOf(*stage));
        if (*stage <= me_.user.stage) places.push_back(GateOf(*stage));
    }
    for (const auto& [index, floor] : Tables()._AbyssLabyrinth->LabyStage) {
        if (!IsOpen(floor)) continue;
        places.push_back(FloorOf(floor.nNStageIdx));
        places.push_back(FloorOf(floor.nBStageIdx));
    }
    return places;
}

// In a second of a fight there, the summoner and the friends who stand by him before a boss. The servers are
// asked, and then nothing has happened.
double CareerPlayer::TaughtAt(const Place& place) {
    const BattleTrial::Outcome outcome = Rehearse({.battle = place.battle, .seed = 1});
    if (outcome.state != GameState::Win) return 0;
    const GameAccount before = me_;
    const Ledger ledger = ledger_;
    server_.Change(me_.uuid, [&](GameAccount& account) { account.user.action_point = place.points; });
    P_GAME_BATTLE_END end = *outcome.report;
    end.stageIdx = place.stage;
    end.battleMode = place.type;
    end.battleKey = Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{place.stage, place.type}).battle_key;
    end.capturePetSidx = 0;
    Ask<P_GAME_BATTLE_END_RESULT>(end);

    int64_t learnt = me_.user.exp - before.user.exp;
    const std::vector<int64_t> team = std::exchange(companions_, {});
    for (const P_PET_LIST_INFO* pet : BestPets())
        learnt += pet->exp - std::ranges::find(before.pets, pet->idx, &P_PET_LIST_INFO::idx)->exp;
    companions_ = team;
    server_.Change(me_.uuid, [&](GameAccount& account) { account = before; });
    me_ = before;
    ledger_ = ledger;
    return static_cast<double>(learnt) / TimeTaken::Fighting(place.type, outcome.seconds);
}

bool CareerPlayer::Study(const std::vector<int>& stages) {
    constexpr int LONGEST = 5;  // fights until something else may be better
    if (!lesson_ || ++lesson_->fights >= LONGEST) {
        constexpr int64_t NOBODY = 0;
        std::vector<P_PET_LIST_INFO> youngest = me_.pets;
        std::ranges::stable_sort(youngest, {}, &P_PET_LIST_INFO::exp);
        std::vector<std::vector<int64_t>> teams{{}, {NOBODY}};  // the first stands for the best one
        for (const size_t size : {1, 2, 4}) {
            auto& team = teams.emplace_back();
            for (const P_PET_LIST_INFO& pet : youngest | std::views::take(size)) team.push_back(pet.idx);
        }
        double most = -1;
        for (const auto& team : teams)
            for (const Place& place : OpenPlaces(stages)) {
                companions_ = team;
                if (const double taught = TaughtAt(place); taught > most) {
                    most = taught;
                    lesson_ = {place, team};
                }
            }
    }
    companions_ = lesson_->team;
    const bool isWon = Fight(lesson_->place);
    companions_.clear();
    if (!isWon) lesson_.reset();
    return isWon;
}
