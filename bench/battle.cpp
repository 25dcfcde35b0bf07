// How many stage battles one core fights in a second, and how much faster than the clock that is.
#include <benchmark/benchmark.h>

#include "app/battles/battle_trial.h"
#include "engine/log.h"

namespace {

void Fights(benchmark::State& state) {
    Log::SetLowest(LogLevel::Error);
    BattleTrial::Load(BUILD_DIR "/content/server/Android");
    BattleTrial trial{.battle = static_cast<int>(state.range(0)), .seed = 0};
    double seconds = 0;
    for (auto _ : state) {
        ++trial.seed;
        seconds += static_cast<double>(trial.Fight().seconds);
    }
    state.counters["battles"] = benchmark::Counter(double(state.iterations()), benchmark::Counter::kIsRate);
    state.counters["times_real"] = benchmark::Counter(seconds, benchmark::Counter::kIsRate);
}
// The first stage, a late boss with his followers, a capture.
BENCHMARK(Fights)->Arg(11010)->Arg(32030)->Arg(21011)->Unit(benchmark::kMillisecond);

}  // namespace
