/*
 * Plays animation states frame by frame and checks which state is current, how far it has come,
 * and in which order its events and its end are told. The fixture reads four states from JSON,
 * hands them to an Animator and writes its two signals, left and happened, into the journal that
 * Taken() empties. The tests then start states with Play or PlayNext and let time pass with Frame,
 * which takes 0.1 s if no length is given. The time scale is shared, so it goes back to 1 after
 * each test.
 */
#include "engine/tween/animation.h"

#include "engine/record/json.h"
#include "tests/scene/stage.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class AnimationTest : public Stage {
protected:
    void SetUp() override {
        // The states differ in what matters to the tests: two loop and two end by themselves, two
        // events share one moment, and one event lies at 9 s, far behind the end of its state.
        auto read = std::make_shared<AnimationSet>();
        std::string error;
        ASSERT_TRUE(ReadJson(R"({"states": [
            {"name": "idle", "length": 1, "loop": true, "events": [{"time": 0.5, "name": "blink"}]},
            {"name": "run", "length": 0.4, "loop": true},
            {"name": "damage", "length": 0.3},
            {"name": "attack", "length": 0.6, "events": [
                {"time": 0.2, "name": "Action"},
                {"time": 0.2, "name": "ShowSPEffect", "text": "glow"},
                {"time": 9, "name": "Action", "number": 1}]}]})",
                             *read, &error))
            << error;
        animator.SetAnimations(read);
        // Added after the animations are set, so the journal holds only what the tests cause.
        animator.left.Add([](const std::string& state) { journal.push_back("left " + state); });
        animator.happened.Add([](const AnimationEvent& event) {
            // Name, text and number are joined, and a missing number counts as 0: "ShowSPEffect"
            // with "glow" becomes "ShowSPEffectglow0".
            journal.push_back(event.name + event.text + std::to_string(event.number));
        });
    }
    void TearDown() override { Time::SetScale(1); }

    Animator& animator = Object::Make("Model").Add<Animator>();
};

}  // namespace

TEST_F(AnimationTest, AOneShotTellsItsEventsAndFallsBackToIdle) {
    EXPECT_EQ(animator.Current(), "idle");
    EXPECT_FALSE(animator.Play("dance"));
    EXPECT_TRUE(animator.Play("attack"));
    EXPECT_THAT(Taken(), ElementsAre("left idle"));
    Frame(0.1);
    EXPECT_THAT(Taken(), IsEmpty());
    // The time is now 0.3 of 0.6 s. Both events at 0.2 are told in the order of the file, and the
    // share is 0.5.
    Frame(0.2);
    EXPECT_THAT(Taken(), ElementsAre("Action0", "ShowSPEffectglow0"));
    EXPECT_FLOAT_EQ(animator.Share(), 0.5f);
    Time::SetScale(0);
    Frame(5);
    EXPECT_THAT(Taken(), IsEmpty());
    Time::SetScale(2);
    // At double speed this is 0.4 s and passes the end. The event set at 9 s is told there, before
    // the state is left, and not lost.
    Frame(0.2);
    EXPECT_THAT(Taken(), ElementsAre("Action1", "left attack"));
    EXPECT_EQ(animator.Current(), "idle");
    Time::SetScale(1);
    // A single frame runs through several rounds of the loop and tells the blink of each, at 0.5,
    // 1.5 and 2.5 s.
    Frame(2.6);
    EXPECT_THAT(Taken(), ElementsAre("blink0", "blink0", "blink0"));
}

TEST_F(AnimationTest, TheLastRequestWinsWithTheNextFrame) {
    EXPECT_TRUE(animator.PlayNext("attack"));
    EXPECT_TRUE(animator.PlayNext("run"));
    EXPECT_FALSE(animator.PlayNext("dance"));
    EXPECT_EQ(animator.Waiting(), "run");
    EXPECT_EQ(animator.Current(), "idle");
    Frame();
    EXPECT_EQ(animator.Current(), "run");
    EXPECT_EQ(animator.Waiting(), "");
    // The frame before made the change and left "run" at 0, so this one brings it to 0.1 s.
    Frame();
    animator.PlayNext("attack");
    // Play also drops the waiting "attack", which would otherwise take over with the next frame.
    animator.Play("run");
    EXPECT_FLOAT_EQ(animator.Seconds(), 0.1f) << "a loop that plays goes on";
    Frame();
    EXPECT_EQ(animator.Current(), "run");
    EXPECT_THAT(Taken(), ElementsAre("left idle"));

    animator.Play("damage");
    Frame(0.2);
    // Without a fresh start, 0.2 + 0.2 s would pass the length of 0.3 and lead to "idle". Starting
    // again does not count as leaving.
    animator.Play("damage");
    Frame(0.2);
    EXPECT_EQ(animator.Current(), "damage") << "a one-shot starts afresh";
    EXPECT_THAT(Taken(), ElementsAre("left run"));
}

TEST_F(AnimationTest, AListenerMaySayWhatFollows) {
    // Kept under a name so that it can be removed again. While it is called, the state being left
    // is still the current one, and a Play from inside takes the place of the fall back to "idle".
    Callback<void(const std::string&)> follow = [&](const std::string& state) {
        EXPECT_EQ(animator.Current(), state);
        if (state == "attack") animator.Play("run");
    };
    animator.left.Add(follow);
    animator.Play("attack");
    Frame(1);
    EXPECT_EQ(animator.Current(), "run");
    animator.left.Remove(follow);
    Taken();

    animator.left.Add([&](const std::string& state) {
        // Switched off in the middle of its end, the animator must not go on to "idle". It does so
        // after it is enabled again, without telling "left damage" a second time.
        if (state == "damage") animator.SetEnabled(false);
    });
    animator.Play("damage");
    Frame(1);
    Frame(1);
    EXPECT_EQ(animator.Current(), "damage");
    EXPECT_EQ(animator.Share(), 1) << "the last moment stays";
    animator.SetEnabled(true);
    Frame(0.1);
    EXPECT_EQ(animator.Current(), "idle");
    EXPECT_THAT(Taken(), ElementsAre("left run", "left damage"));
}

TEST_F(AnimationTest, StandsStillWhileHiddenAndMayHideItself) {
    animator.happened.Add([&](const AnimationEvent& event) {
        if (event.name == "ShowSPEffect") animator.Owner().SetActive(false);
    });
    animator.Play("attack");
    // Long enough for the whole attack, but the listener hides the object at 0.2 s. The rest of
    // the events must wait, even within this frame.
    Frame(1);
    Frame(1);
    EXPECT_THAT(Taken(), ElementsAre("left idle", "Action0", "ShowSPEffectglow0"));
    animator.Owner().SetActive(true);
    // The last event and the end are told now, once, and the earlier events are not repeated.
    Frame(0.3);
    Frame(0.3);
    EXPECT_THAT(Taken(), ElementsAre("Action1", "left attack"));
    animator.Owner().Destroy();
    // The animator is gone, and the frame has to run without it.
    Frame(1);
}
