// A frame in which nothing changes takes no memory. Counted by replacing the program's allocation.
#include <cstdlib>
#include <new>

#include "stage.h"

namespace {

long allocations = 0;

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

void* operator new(size_t size) {
    ++allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void* operator new(size_t size, const std::nothrow_t&) noexcept {
    ++allocations;
    return std::malloc(size);
}
void operator delete(void* memory) noexcept {
    std::free(memory);
}
void operator delete(void* memory, size_t) noexcept {
    std::free(memory);
}

TEST_F(Stage, AFrameWithoutChangesAllocatesNothing) {
    Busy& busy = Object::Make("busy").Add<Busy>();
    busy.CallEvery<&Busy::Tick>(0, 0.1f);
    busy.Run(busy.Watch());
    for (int i = 0; i < 10; ++i) Frame();
    long before = allocations;
    for (int i = 0; i < 100; ++i) {
        busy.Owner().SetPosition({i, 0, 0});
        Frame();
    }
    EXPECT_EQ(allocations - before, 0);
    EXPECT_GT(busy.waits, 40);
    EXPECT_GT(busy.ticks, 90);
    EXPECT_EQ(busy.frames, 110);
}
