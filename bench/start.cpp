// How long the player waits for the title when everything is on the device, at the game's frame rate.
#include <benchmark/benchmark.h>

#include <thread>

#include "core/res_mgr.h"
#include "engine/draw/quality.h"
#include "engine/files/files.h"
#include "engine/scene/world.h"
#include "sandbox/sandbox.h"
#include "tests/support/test_folder.h"

namespace {

using Steady = std::chrono::steady_clock;

// From the start-up scene on. "busy": the part of it in which the client works instead of waiting for the
// servers and for the next frame.
void StartToTitle(benchmark::State& state) {
    const TestFolder folder;
    SetDataFolder(folder.path);
    Sandbox sandbox({.content = BUILD_DIR "/content/server", .accounts = folder.path / "accounts"});
    sandbox.Start();
    BuildSettings::Get() = sandbox.Settings();
    BuildSettings::Get().packagedAssets = BUILD_DIR "/content/packaged";
    {
        World world;
        double busy = 0, frames = 0;
        auto start = [&] {
            ResMgr::LoadInit();
            auto next = Steady::now();
            do {
                const auto begun = Steady::now();
                world.RunFrame();
                busy += std::chrono::duration<double>(Steady::now() - begun).count();
                ++frames;
                next += std::chrono::microseconds(1'000'000 / Graphics::targetFrameRate);
                std::this_thread::sleep_until(next);
            } while (world.ActiveScene() != "Title");
        };
        start();  // fetches what is not there yet
        busy = frames = 0;
        for (auto _ : state) start();
        const auto each = benchmark::Counter::kAvgIterations;
        state.counters["busy_s"] = benchmark::Counter(busy, each);
        state.counters["frames"] = benchmark::Counter(frames, each);
    }
    sandbox.Stop();
}
BENCHMARK(StartToTitle)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
