// What a frame and a copy cost, each beside what the machine needs at least for the same work.
#include <benchmark/benchmark.h>

#include <memory>
#include <string>
#include <vector>

#include "engine/layout/template.h"
#include "engine/record/fields.h"
#include "engine/scene/world.h"

namespace {

// Times the frame step and the copying of templates, with a floor for each: direct virtual calls
// for busy components, an empty world for idle ones, bare allocations for copies. The benchmarks
// that use objects first make a World of their own and then fill it; building the scene for the
// frame steps and clearing away the copies stay out of the time.
constexpr int COMPONENTS = 10'000;
constexpr int IDLE = 100'000;
constexpr int COPIES = 1'000;

class Counter : public Component {
public:
    void Frame() override { ++count; }
    int count = 0;
};

// Overrides Shown but not Frame, so IdleObjects shows whether a component without a frame step
// costs anything.
class Idle : public Component {
public:
    void Shown() override {}
};

class Cell : public Component {
public:
    void Created() override { benchmark::DoNotOptimize(icon.get()); }
    Ref<Object> icon;
    std::vector<Ref<Object>> stars;
    std::string title;
    float size = 0;
    FIELDS(Cell, icon, stars, title, size)
};

// The template names these two as elements; Counter is only added from code.
COMPONENT(Cell)
COMPONENT(Idle)

void RunFrames(benchmark::State& state, World& world) {
    // One frame ahead of the loop, so that whatever new objects need only once is not measured.
    world.RunFrame();
    for (auto _ : state) world.RunFrame();
}

// Limit: the same objects called by hand.
void VirtualCalls(benchmark::State& state) {
    World world;
    std::vector<Component*> components;
    for (int i = 0; i < COMPONENTS; ++i) components.push_back(&Object::Make("counter").Add<Counter>());
    for (auto _ : state)
        for (Component* component : components) component->Frame();
}

// At most twice the limit above.
void FrameSteps(benchmark::State& state) {
    World world;
    for (int i = 0; i < COMPONENTS; ++i) Object::Make("counter").Add<Counter>();
    RunFrames(state, world);
}

void EmptyFrame(benchmark::State& state) {
    World world;
    RunFrames(state, world);
}

// No more than the empty frame.
void IdleObjects(benchmark::State& state) {
    World world;
    Object& top = Object::Make("top");
    for (int i = 0; i < IDLE; ++i) Object::Make("idle", &top).Add<Idle>();
    RunFrames(state, world);
}

// One Cell, one icon and 18 stars make 20. The 18 elements with field="stars" share one vector, at
// x = 0 to 340.
TemplateRef TwentyObjects() {
    std::string xml =
        R"(<Cell name="cell" title="Fire fox" size="64"><Object name="icon" field="icon" x="5"/>)";
    for (int i = 0; i < 18; ++i)
        xml += R"(<Idle name="star" field="stars" x=")" + std::to_string(i * 20) + R"(" y="-10"/>)";
    return Template::Read(xml + "</Cell>", "Cell");
}

// Limit: the memory of as many objects and components.
void Allocations(benchmark::State& state) {
    struct Block {
        std::unique_ptr<char[]> object{new char[sizeof(Object)]};
        std::unique_ptr<char[]> component{new char[sizeof(Idle)]};
    };
    for (auto _ : state) {
        // 20,000 blocks of two allocations each, the size of an object and of a component; no
        // constructor of either runs.
        std::vector<Block> blocks(COPIES * 20);
        benchmark::DoNotOptimize(blocks.data());
        state.PauseTiming();
        blocks.clear();
        state.ResumeTiming();
    }
}

// 1,000 copies of 20 objects: under 10 ms.
void Copies(benchmark::State& state) {
    World world;
    TemplateRef cell = TwentyObjects();
    for (auto _ : state) {
        Object& list = Object::Make("list");
        for (int i = 0; i < COPIES; ++i) Object::Instantiate(*cell, &list);
        state.PauseTiming();
        list.Destroy();
        // Run out of the time, so that anything Destroy leaves to a frame does not fall into the
        // next round.
        world.RunFrame();
        state.ResumeTiming();
    }
}

BENCHMARK(VirtualCalls)->Unit(benchmark::kMicrosecond);
BENCHMARK(FrameSteps)->Unit(benchmark::kMicrosecond);
BENCHMARK(EmptyFrame)->Unit(benchmark::kMicrosecond);
BENCHMARK(IdleObjects)->Unit(benchmark::kMicrosecond);
BENCHMARK(Allocations)->Unit(benchmark::kMillisecond);
BENCHMARK(Copies)->Unit(benchmark::kMillisecond);

}  // namespace
