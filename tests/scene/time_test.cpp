#include "engine/scene/callback.h"
#include "stage.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

void Note(std::string entry) {
    Stage::journal.push_back(std::move(entry));
}

struct Held {
    std::string name;
    ~Held() { Note(name + " released"); }
};

class Waiter : public Component {
public:
    Task Inner(bool fails) {
        Held request{"request"};
        Note("inner begins");
        co_await NextFrame();
        if (fails) throw std::runtime_error("refused");
        Note("inner ends");
    }
    Task Outer(bool fails = false) {
        Note("begins");
        try {
            co_await Inner(fails);
        } catch (const std::exception& fault) {
            Note(fault.what());
        }
        co_await Seconds(0.5f);
        Note("ends");
    }
    Task HideSelf() {
        Held held{"held"};
        co_await NextFrame();
        Owner().SetActive(false);
        Note("still here");
        co_await NextFrame();
        Note("never");
    }
    void A() { Note("a"); }
    void B() { Note("b"); }
    void CancelB() {
        Note("cancel");
        CancelCall<&Waiter::B>();
    }
};

}  // namespace

TEST_F(Stage, ATaskRunsAtOnceAndThenWaits) {
    Waiter& waiter = Object::Make("w").Add<Waiter>();
    TaskHandle task = waiter.Run(waiter.Outer());
    EXPECT_THAT(Taken(), ElementsAre("begins", "inner begins"));
    Frame();
    EXPECT_THAT(Taken(), ElementsAre("inner ends", "request released"));
    Frame(0.4);
    EXPECT_TRUE(task.IsRunning());
    Frame(0.1);
    EXPECT_THAT(Taken(), ElementsAre("ends"));
    EXPECT_FALSE(task.IsRunning());

    waiter.Run(waiter.Outer(true));
    Frame();
    EXPECT_THAT(Taken(), ElementsAre("begins", "inner begins", "request released", "refused"));
}

TEST_F(Stage, ATaskEndsWithItsOwnerAndReleasesWhatItHolds) {
    Waiter& waiter = Object::Make("w").Add<Waiter>();
    struct {
        const char* how;
        std::function<void()> end;
    } cases[] = {
        {"stopped", [&] { waiter.StopTasks(); }},
        {"hidden", [&] { waiter.Owner().SetActive(false); }},
        {"destroyed", [&] { waiter.Owner().Destroy(), world.RunFrame(); }},
    };
    for (auto& [how, end] : cases) {
        waiter.Owner().SetActive(true);
        TaskHandle task = waiter.Run(waiter.Outer());
        Taken();
        end();
        EXPECT_THAT(Taken(), testing::Contains("request released")) << how;
        EXPECT_FALSE(task.IsRunning()) << how;
    }
    Frame();
    EXPECT_THAT(Taken(), IsEmpty());
}

TEST_F(Stage, ATaskMayHideItsOwnObject) {
    Waiter& waiter = Object::Make("w").Add<Waiter>();
    waiter.Run(waiter.HideSelf());
    Frame();
    EXPECT_THAT(Taken(), ElementsAre("still here", "held released"));
    waiter.Run(waiter.HideSelf());  // nothing starts out of sight
    Frame();
    EXPECT_THAT(Taken(), IsEmpty());
}

TEST_F(Stage, TimedCallsRunByDueTimeAlsoWhileHidden) {
    Waiter& waiter = Object::Make("w").Add<Waiter>();
    waiter.CallAfter<&Waiter::A>(0.3f);
    waiter.CallAfter<&Waiter::A>(0.3f);
    waiter.CallAfter<&Waiter::B>(0.2f);
    waiter.Owner().SetActive(false);
    Frame(0.1);
    EXPECT_THAT(Taken(), IsEmpty());
    Frame(0.2);
    EXPECT_THAT(Taken(), ElementsAre("b", "a", "a"));

    waiter.CallEvery<&Waiter::A>(5.0f, 5.0f);
    waiter.CallEvery<&Waiter::A>(0.0f, 0.5f);  // replaces the one before
    for (int i = 0; i < 11; ++i) Frame(0.1);
    EXPECT_THAT(Taken(), ElementsAre("a", "a", "a"));

    waiter.CallAfter<&Waiter::CancelB>(0.1f);
    waiter.CallAfter<&Waiter::B>(0.1f);
    waiter.CallAfter<&Waiter::A>(0.15f);
    waiter.CancelCall<&Waiter::A>();
    Frame(1);
    EXPECT_THAT(Taken(), ElementsAre("cancel"));

    waiter.CallAfter<&Waiter::A>(0.1f);
    waiter.Owner().Destroy();
    Frame(0.01);
    Frame(1);
    EXPECT_THAT(Taken(), IsEmpty());
}

TEST_F(Stage, TimeStandsStillWithinAFrameAndAtScaleZero) {
    Waiter& waiter = Object::Make("w").Add<Waiter>();
    Time::SetScale(2);
    Frame(0.125);
    EXPECT_FLOAT_EQ(Time::Delta(), 0.25f);
    EXPECT_FLOAT_EQ(Time::UnscaledDelta(), 0.125f);
    clock->now += 1;
    EXPECT_DOUBLE_EQ(Time::UnscaledSinceStart(), 1.125);
    EXPECT_DOUBLE_EQ(Time::SinceStart(), 1.25);
    EXPECT_DOUBLE_EQ(Time::RealTime(), 2.125);
    StepOnce(60);
    EXPECT_FLOAT_EQ(Time::Delta(), 0.3f) << "after a stall the game goes on where it was";
    EXPECT_FLOAT_EQ(Time::UnscaledDelta(), 61);

    Time::SetScale(0);
    waiter.CallAfter<&Waiter::A>(0);
    waiter.CallAfter<&Waiter::B>(1, TimeKind::Unscaled);
    Frame(1);
    EXPECT_THAT(Taken(), ElementsAre("b"));
    Time::SetScale(1);
    Frame();
    EXPECT_THAT(Taken(), ElementsAre("a"));
}

TEST_F(Stage, AnEventMayBeChangedWhileItRuns) {
    Event<int> event;
    auto note = [](const char* name) {
        return Event<int>::Call([name](int value) { Note(name + std::to_string(value)); });
    };
    auto removed = note("removed");
    event.Add([&](int) {
        Note("first");
        event.Remove(removed);
        event.Add(note("added"));
    });
    event.Add([](int) { throw std::runtime_error("one listener fails"); });
    event.Add(removed);
    event.Add(note("last"));
    event(1);
    EXPECT_THAT(Taken(), ElementsAre("first", "last1"));
    event.Clear();
    EXPECT_TRUE(event.Empty());
}

TEST_F(Stage, AnEventThatIsNeverCalledForgetsWhoIsGone) {
    Event<> event;
    const auto held = std::make_shared<int>();
    for (int i = 0; i < 100; ++i) {
        Component listener;
        event.Add({&listener, [held] {}});
    }
    EXPECT_LT(held.use_count(), 5);
}

TEST_F(Stage, AnOperationLeavesAnEventByItsName) {
    struct Listener : Component {
        void One(int) { Note("one"); }
        void Other(int) { Note("other"); }
    };
    Listener a, b;
    Event<int> event;
    event.Add({&a, &Listener::One});
    event.Add({&a, &Listener::Other});
    event.Add({&b, &Listener::One});
    event.Remove({&a, &Listener::One});
    event(1);
    EXPECT_THAT(Taken(), ElementsAre("other", "one"));
}
