/*
 * Draws the troubles that WebServer answers and the game server's refusals from seeded dice. Begin
 * sets seed, counts and figures, and End stops the storm and hands the figures out. Meet makes
 * fresh dice from seed, path and that path's count, so its result does not hang on the order among
 * paths, while Refusal draws from one shared sequence. One mutex guards all of it.
 */
#include "sandbox/web/storm.h"

#include <utility>

#include "net/error_code.h"

namespace {

using Trouble = WebServer::Trouble;

// In a hundred requests.
constexpr int REFUSED = 5, LATE = 10, LOST = 4, DAMAGED = 3;

constexpr int REFUSALS[] = {ERR_DB, ERR_DB, ERR_DB, ERR_DB, ERR_NOT_ENOUGH_CASH, ERR_LOCKED_PET, ERR_TIMEOUT};

}  // namespace

void Storm::Begin(uint64_t seed) {
    std::lock_guard lock(mutex_);
    seed_ = seed;
    dice_ = Dice(seed);
    met_.clear();
    figures_ = {};
    isRaging_ = true;
}

Storm::Figures Storm::End() {
    std::lock_guard lock(mutex_);
    isRaging_ = false;
    return std::exchange(figures_, {});
}

std::optional<Trouble> Storm::Meet(const std::string& path) {
    std::lock_guard lock(mutex_);
    if (!isRaging_) return std::nullopt;
    ++figures_.requests;
    // Several files are on their way at once, in any order.
    Dice dice(seed_ + std::hash<std::string>{}(path) + static_cast<uint64_t>(met_[path]++));
    // With a roll of 12, 12 - 10 leaves 2, and 2 - 4 is below zero: lost. So 0-9 is late, 10-13
    // lost, 14-16 damaged, the rest untouched.
    int roll = dice.Roll(0, 99);
    if ((roll -= LATE) < 0) {
        ++figures_.late;
        return Trouble{.kind = Trouble::Delay, .seconds = static_cast<float>(dice.Roll(1, 10)) / 20};
    }
    if ((roll -= LOST) < 0) {
        ++figures_.lost;
        constexpr Trouble::Kind WAYS[] = {Trouble::Drop, Trouble::Cut, Trouble::Refuse};
        return Trouble{.kind = WAYS[dice.Roll(0, 2)]};
    }
    if ((roll -= DAMAGED) < 0) {
        ++figures_.damaged;
        return Trouble{.kind = Trouble::Garble};
    }
    return std::nullopt;
}

int Storm::Refusal(const WebRequest& request) {
    std::lock_guard lock(mutex_);
    // The body is remembered even while no storm rages. A repeat leaves dice_ unrolled, so it does
    // not shift later refusals.
    const bool isAgain = std::exchange(last_, request.body) == request.body;
    if (!isRaging_ || isAgain || dice_.Roll(0, 99) >= REFUSED) return 0;
    ++figures_.refused;
    return REFUSALS[dice_.Roll(0, std::size(REFUSALS) - 1)];
}
