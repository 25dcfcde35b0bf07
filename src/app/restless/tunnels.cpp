#include "app/restless/tunnels.h"

#include <ostream>

#include "core/build_settings.h"
#include "core/sleep/sleep_mode.h"

namespace {

// Played seconds.
constexpr int LEAST_BETWEEN = 5, MOST_BETWEEN = 40, SHORTEST = 1, LONGEST = 15;

}  // namespace

void Tunnels::Begin(uint64_t seed, double now) {
    source_.seed(seed);
    isOnTheWay_ = true;
    AwaitNext(now);
}

void Tunnels::AwaitNext(double now) {
    until_ = now + Roll(LEAST_BETWEEN, MOST_BETWEEN);
    isMean_ = Roll(0, 1) == 0;
}

void Tunnels::Pass(double now) {
    const bool isWorstMoment = isMean_ && !isInside_ && SleepMode::isLoading;
    if (!isOnTheWay_ || (now < until_ && !isWorstMoment)) return;
    if (isInside_) {
        Tell("back");
        return AwaitNext(now);
    }
    constexpr const char* HOW[] = {"silent", "gone"};
    constexpr const char* FOR[] = {"", "", "?/patch", "?/game"};
    const std::string how = HOW[Roll(0, 1)];
    Tell(how + FOR[Roll(0, 3)]);
    until_ = now + Roll(SHORTEST, LONGEST);
    ++count_;
}

void Tunnels::End() {
    isOnTheWay_ = isInside_ = false;
    telling_.Abort();
}

void Tunnels::Tell(const std::string& line) {
    isInside_ = line != "back";
    trail_ << "the line is " << line << std::endl;
    telling_ = Http::Get(BuildSettings::Get().patchServer + line);
}
