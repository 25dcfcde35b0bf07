// A frame in which nothing changes takes no memory.
#include "engine/draw/gpu/renderer.h"
#include "engine/stage/camera/camera.h"
#include "engine/stage/world/backdrop.h"
#include "stage.h"
#include "tests/support/allocations.h"

namespace {

// Keeps a frame hook, a timed call and a coroutine going at once; the counters prove that each of
// them really ran.
class Busy : public Component {
public:
    void Frame() override { ++frames; }
    void AfterFrame() override {}
    void Tick() { ++ticks; }
    Task Watch() {
        for (;;) {
            co_await NextFrame();
            co_await Seconds(0.05f);
            ++waits;
        }
    }
    int frames = 0, ticks = 0, waits = 0;
};

}  // namespace

TEST_F(Stage, AFrameWithoutChangesAllocatesNothing) {
    Busy& busy = Object::Make("busy").Add<Busy>();
    busy.CallEvery<&Busy::Tick>(0, 0.1f);
    busy.Run(busy.Watch());
    // Ten frames beforehand let what is set up on first use take its memory before the count is
    // read.
    for (int i = 0; i < 10; ++i) Frame();
    const size_t before = allocations;
    for (int i = 0; i < 100; ++i) {
        // The object moves in every counted frame, so a new position must not cost memory either.
        busy.Owner().SetPosition({i, 0, 0});
        Frame();
    }
    EXPECT_EQ(allocations, before);
    EXPECT_GT(busy.waits, 40);
    EXPECT_GT(busy.ticks, 90);
    // Ten frames beforehand and 100 counted ones.
    EXPECT_EQ(busy.frames, 110);
}

TEST_F(Stage, APictureWithoutChangesAllocatesNothing) {
    Renderer renderer(Gpu::MakeBlind());
    Object::Make("Camera").Add<Camera>();
    Object::Make("Interface").Add<Camera>();
    for (int i = 0; i < 20; ++i) Object::Make("Sky").Add<Backdrop>();
    auto draw = [&] {
        Frame();
        renderer.Draw();
    };
    // As above, the first pictures may still allocate.
    for (int i = 0; i < 10; ++i) draw();
    const size_t before = allocations;
    for (int i = 0; i < 100; ++i) draw();
    EXPECT_EQ(allocations, before);
}
