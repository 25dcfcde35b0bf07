// What a frame costs the main thread, drawing included but without the graphics driver.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include "app/battles/battle_runner.h"
#include "app/battles/battle_trial.h"
#include "battle/flow/battle_mgr_base.h"
#include "battle/units/target_base.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/draw/gpu/renderer.h"
#include "engine/log.h"
#include "engine/scene/stepped_world.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/panel.h"
#include "engine/toolkit/widget/sprite.h"
#include "tests/support/allocations.h"

namespace {

// Times single frames of a stepped world whose renderer talks to a blind Gpu, first with a made-up
// screen of widgets, then with figures on a stage and whole battles. Theatre joins one step of the
// world and one drawing into a frame, and each benchmark differs in what it sets up before calling
// it. The widget benchmarks read the driver's counters, while the battle benchmarks also keep a
// clock of their own for the longest frame. Scenes are set up before the timed loop or while its
// timing is paused.
constexpr int PANELS = 10;
constexpr int SPRITES = 2000;
constexpr int LABELS = 300;

struct Theatre : SteppedWorld {
    Renderer renderer{Gpu::MakeBlind()};

    void Frame() {
        // A fixed step, whatever the real frame took, gives the world the same amount of game time
        // on a slow machine as on a fast one.
        StepOnce(1 / 60.0);
        renderer.Draw();
    }
};

void LoadBundles(std::initializer_list<const char*> names) {
    // Google Benchmark may call a function several times with growing iteration counts, so bundles
    // that are already there are skipped instead of being opened again.
    for (const std::string name : names)
        if (!LoadedBundles::Get(name))
            LoadedBundles::Add(name, Bundle::Open(BUILD_DIR "/content/server/Android/" + name));
}

struct FullScreen : Theatre {
    std::vector<Object*> widgets;

    FullScreen() {
        LoadBundles({"atlas/interface"});
        Object& root = Object::Make("Screen");
        root.Add<ScreenRoot>();
        std::vector<Object*> panels;
        for (int i = 0; i < PANELS; ++i) {
            panels.push_back(&Object::Make("Panel", &root));
            panels.back()->Add<Panel>().SetDepth(i);
        }
        for (int i = 0; i < SPRITES + LABELS; ++i) {
            // Widgets are dealt out in turn, 230 to a panel. As PANELS is even, a panel gets
            // either even or odd numbers, and so its sprites all show the same picture:
            // "badge_fire" in panel 0, "star" in panel 1.
            Object& object = Object::Make("Widget", panels[size_t(i) % PANELS]);
            // Spreads the widgets without chance, x from -600 to 599 and y from -340 to 339.
            // Widget 100 gets 3700 % 1200 - 600 = -500 and 5300 % 680 - 340 = 200.
            object.SetPosition({i * 37 % 1200 - 600, i * 53 % 680 - 340, 0});
            if (i < SPRITES)
                object.Add<Sprite>().SetSprite("Interface", i % 2 ? "star" : "badge_fire");
            else
                object.Add<Label>().SetText("레벨 25 / Level 25");
            widgets.push_back(&object);
        }
        Frame();
        Frame();
        // Clears what the two frames above have sent, so that Report divides only the calls and
        // bytes of the measured frames by the iterations.
        renderer.Driver().counts = {};
    }
    void Report(benchmark::State& state) {
        const Gpu::Counts& counts = renderer.Driver().counts;
        state.counters["calls"] = benchmark::Counter(counts.calls, benchmark::Counter::kAvgIterations);
        state.counters["sentKB"] =
            benchmark::Counter(double(counts.bytesSent) / 1024, benchmark::Counter::kAvgIterations);
    }
};

void UnchangedScreen(benchmark::State& state) {
    FullScreen screen;
    for (auto _ : state) screen.Frame();
    screen.Report(state);
}
BENCHMARK(UnchangedScreen)->Unit(benchmark::kMicrosecond);

void EverythingMoved(benchmark::State& state) {
    FullScreen screen;
    float step = 1;
    for (auto _ : state) {
        for (Object* widget : screen.widgets) widget->SetPosition(widget->Position() + Vec3(step, 0, 0));
        // Turning the step round lets the widgets swing between two places. Each frame sees a
        // change, yet nothing drifts off the screen in a long run.
        step = -step;
        screen.Frame();
    }
    screen.Report(state);
}
BENCHMARK(EverythingMoved)->Unit(benchmark::kMicrosecond);

// A battle's worth of figures that breathe, run and strike, with gauges that follow them.
void FightOnTheStage(benchmark::State& state) {
    LoadBundles({"atlas/interface", "atlas/creatures", "atlas/stage", "stage/moves", "stage/sample",
                 "pets/100122", "pets/101012", "pets/106021", "pets/100133", "pets/112011", "pets/102012",
                 "pets/112021"});
    Theatre theatre;
    // The template is dereferenced at once, so its bundle has to be loaded above. Three stages
    // stand in the world together.
    for (int i = 0; i < 3; ++i) Object::Instantiate(*LoadedBundles::FindTemplate("SampleStage"));
    for (auto _ : state) theatre.Frame();
}
BENCHMARK(FightOnTheStage)->Unit(benchmark::kMicrosecond);

// Late battles with all that lies over them, one after the other: under 2,000 us a frame. The longest one,
// the way in included, stays under 33 ms.
void BattleFrame(benchmark::State& state) {
    Log::SetLowest(LogLevel::Error);
    BattleTrial::Load(BUILD_DIR "/content/server/Android");
    Theatre theatre;
    BattleTrial trial{.battle = 32030, .seed = 0};
    // The loading scene has decoded all pictures beside the game.
    BattleRunner::Open(trial);
    // These frames run before the timed loop, so what the first battle needs just once is not
    // charged to it.
    for (int i = 0; i < 100; ++i) theatre.Frame();
    int left = 0;
    double longest = 0;
    for (auto _ : state) {
        // Starts at 0, so the first iteration opens a battle. That frame leaves 7200 behind, and
        // the next battle opens once this has been counted down to 0, with a new seed each time.
        if (left-- == 0) {
            constexpr int TWO_MINUTES = 7200;
            state.PauseTiming();
            ++trial.seed;
            BattleRunner::Open(trial);
            left = TWO_MINUTES;
            state.ResumeTiming();
        }
        const auto start = std::chrono::steady_clock::now();
        theatre.Frame();
        const std::chrono::duration<double, std::milli> time = std::chrono::steady_clock::now() - start;
        // This clock runs in the iteration that opened a battle too. The opening call stays out of
        // it, but the first frame after it counts.
        longest = std::max(longest, time.count());
    }
    state.counters["longest_ms"] = longest;
}
BENCHMARK(BattleFrame)->Unit(benchmark::kMicrosecond);

// All 24 places are taken, all gauges fill, and every head has something to tell: under 2,000 us. Only the
// clock asks for memory, once a second.
void FullBattleFrame(benchmark::State& state) {
    Log::SetLowest(LogLevel::Error);
    BattleTrial::Load(BUILD_DIR "/content/server/Android");
    Theatre theatre;
    BattleRunner::Open({.battle = 11030, .seed = 3});
    auto pass = [&](int frames) {
        for (int i = 0; i < frames; ++i) theatre.Frame();
    };
    pass(240);
    BattleRunner::FillBoards();
    pass(60);
    BattleMgrBase& battle = *BattleMgrBase::Instance;
    auto all = [&](const auto& visit) {
        for (Data::ControlType side : {Data::ControlType::Player, Data::ControlType::Enemy})
            battle.Side(side).ForEach(visit);
    };
    // No gauge is ever full, so nobody has a turn.
    auto holdTurns = [&] {
        // Empties the three gauges of a unit. They fill again as frames pass, so this has to be
        // repeated to keep turns from coming.
        all([](TargetBase& unit) {
            StateBase& own = unit.GetState();
            own.normalRtime = own.activeRtime = own.recoveryRTime = 0;
        });
    };
    // Lets what FillBoards and the start of the battle have set going run out, 10 seconds of game
    // time, with the gauges emptied before each frame.
    for (int i = 0; i < 600; ++i) {
        holdTurns();
        theatre.Frame();
    }
    int units = 0;
    all([&](TargetBase&) { ++units; });
    int allocating = 0;
    double longest = 0;
    int left = 0;
    for (auto _ : state) {
        if (left-- == 0) {
            constexpr int RISING = 40, TO_BEGIN = 3;
            state.PauseTiming();
            all([](TargetBase& unit) {
                // Sets the health anew before each blow, so that the blows of many rounds cannot
                // add up and thin out the units.
                unit.GetState().NOW_HP = 1000;
                unit.Damage(0, 12, false);
            });
            holdTurns();
            pass(TO_BEGIN);
            // A round has 3 frames without timing and then 38 with it: this one, and 37 more until
            // the counter is back at 0.
            left = RISING - TO_BEGIN;
            state.ResumeTiming();
        }
        const auto start = std::chrono::steady_clock::now();
        const size_t before = allocations;
        theatre.Frame();
        // Adds one for a frame in which the counter of allocations moved, however many there were.
        allocating += allocations != before;
        const std::chrono::duration<double, std::milli> time = std::chrono::steady_clock::now() - start;
        longest = std::max(longest, time.count());
    }
    state.counters["units"] = units;
    // Scaled to 60 frames: 10 allocating frames in 600 iterations give 60 * 10 / 600 = 1.
    state.counters["allocating_frames_a_second"] =
        benchmark::Counter(60.0 * allocating, benchmark::Counter::kAvgIterations);
    state.counters["longest_ms"] = longest;
}
BENCHMARK(FullBattleFrame)->Unit(benchmark::kMicrosecond);

}  // namespace
