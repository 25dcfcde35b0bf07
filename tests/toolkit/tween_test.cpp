// The moves that layouts give to widgets.
#include "engine/toolkit/tween/tweens.h"

#include "engine/time/clock.h"
#include "engine/toolkit/widget/widget.h"
#include "screen.h"

using testing::ElementsAre;
using testing::IsEmpty;

// In the position tests "it" covers 100 units in one second, so an expected X() is the seconds
// played times 100.
class ComponentTweenTest : public ScreenTest {
protected:
    // The time scale is global and one test sets it to 0. Left that way, scaled tweens in later
    // tests would not move.
    ~ComponentTweenTest() override { Time::SetScale(1); }
    float X() { return world.FindObject("it", true)->Position().x; }
};

TEST_F(ComponentTweenTest, TurnsRoundWhereItIsAndTellsOnceForEachFullRun) {
    Show(
        R"(<Object name="it"><add.TweenPosition to="100,0,0" duration="1" finished="OnFinished"/></Object>)");
    auto& tween = Get<TweenPosition>("it");
    tween.PlayForward();
    Frame(0.6);
    EXPECT_NEAR(X(), 60, 0.01f);
    tween.PlayReverse();  // closed before it was open
    Frame(0.2);
    EXPECT_NEAR(X(), 40, 0.01f);
    tween.PlayForward();  // and opened again while it closes
    // From 40 this leads to 90, short of the end, so neither turn has told anything yet. The next
    // 0.2 s would reach 110, but the tween stops at exactly 100 and tells once.
    Frame(0.5);
    EXPECT_THAT(Taken(), IsEmpty());
    Frame(0.2);
    EXPECT_EQ(X(), 100);
    EXPECT_THAT(Taken(), ElementsAre("it finished"));
    Frame(5);
    EXPECT_THAT(Taken(), IsEmpty());

    tween.PlayForward();  // is there already: a run of no length
    // The message comes with the next frame, not from inside PlayForward.
    EXPECT_THAT(Taken(), IsEmpty());
    Frame();
    EXPECT_THAT(Taken(), ElementsAre("it finished"));
    tween.ResetToStart();
    EXPECT_EQ(X(), 0);
    tween.PlayForward();
    tween.Stop();
    Frame(5);
    EXPECT_THAT(Taken(), IsEmpty());
}

TEST_F(ComponentTweenTest, AResetWhileItPlaysBeginsTheRunAnew) {
    Show(
        R"(<Object name="it"><add.TweenPosition to="100,0,0" duration="1" finished="OnFinished"/></Object>)");
    auto& tween = Get<TweenPosition>("it");
    // The second pass needs the first, which leaves the object at 100. A reset returns to the
    // start of the direction being played, 0 or 100, and the following 0.2 s lead to 20 or 80.
    for (bool forward : {true, false}) {
        tween.Play(forward);
        Frame(0.3);
        tween.ResetToStart();
        EXPECT_EQ(X(), forward ? 0 : 100);
        Frame(0.2);
        EXPECT_NEAR(X(), forward ? 20 : 80, 0.01f);
        Frame(1);
        EXPECT_THAT(Taken(), ElementsAre("it finished"));
    }
}

TEST_F(ComponentTweenTest, StandsStillWithTheGameUnlessUnscaled) {
    Show(R"(<Object name="it"><add.TweenPosition to="100,0,0" duration="1"/></Object>
            <Widget name="popup"><add.TweenAlpha from="0" unscaled="true" duration="1"/></Widget>)");
    Time::SetScale(0);
    Get<TweenPosition>("it").PlayForward();
    Get<TweenAlpha>("popup").PlayForward();
    EXPECT_EQ(Get<Widget>("popup").Alpha(), 0) << "no frame shows it where the layout left it";
    Frame(0.5);
    EXPECT_EQ(X(), 0);
    EXPECT_NEAR(Get<Widget>("popup").Alpha(), 0.5f, 0.01f);
}

TEST_F(ComponentTweenTest, PlaysWhenShownWaitsAndRepeats) {
    Show(R"(<Object name="it" active="false">
                <add.TweenPosition to="100,0,0" duration="1" delay="0.5" repeat="PingPong" playOnShow="true"/></Object>)");
    // The object is hidden in mid-run, so the second pass shows that a new showing starts over,
    // delay included.
    for (int time = 0; time < 2; ++time) {
        world.FindObject("it", true)->SetActive(true);
        Frame(0.4);
        EXPECT_EQ(X(), 0);
        Frame(0.4);
        // 0.8 s less the delay of 0.5 s make 30. After 1.8 s the run has turned at 100 and is back
        // at 70, and after 2.8 s it is on its way out again at 30.
        EXPECT_NEAR(X(), 30, 0.01f);
        Frame(1);
        EXPECT_NEAR(X(), 70, 0.01f);
        Frame(1);
        EXPECT_NEAR(X(), 30, 0.01f);
        world.FindObject("it")->SetActive(false);
    }
}
