/*
 * Builds tweens on an object, lets frames pass and compares its place and the journal with what
 * the timeline demands. A chain puts one part behind another, Then adds a note between them, and
 * the handle that comes back can stop the tween or ask whether it runs. A frame takes 0.1 s if no
 * length is given. The tests also cover how tweens end: by themselves, by Stop, or with the object
 * or component they were made for.
 */
#include "engine/tween/tween.h"

#include "engine/scene/object.h"
#include "tests/scene/stage.h"

namespace {

using testing::ElementsAre;

// A component that can leave while its object stays.
class Owner : public Component {};

class TweenTest : public Stage {
protected:
    void TearDown() override { Time::SetScale(1); }
    // Returns the note as a function with its own copy of the text, since it is called long after
    // this call has ended.
    static std::function<void()> Note(std::string what) {
        return [what] { journal.push_back(what); };
    }
    void ExpectAt(float x, float y = 0) {
        EXPECT_NEAR(unit.Position().x, x, 1e-4f);
        EXPECT_NEAR(unit.Position().y, y, 1e-4f);
    }

    Object& unit = Object::Make("Unit");
};

}  // namespace

TEST_F(TweenTest, ASequenceHappensInOrderAlsoWithinOneLongFrame) {
    // The move takes 0.5 s and the value runs beside it for 0.25 s. The wait lasts until 1.5 s,
    // and the 4 units from 2 to 6 at speed 8 take another 0.5 s, so "back" comes at 2 s. At counts
    // from the beginning of the whole chain, so its note falls into the wait although it was added
    // last.
    auto start = [&] {
        unit.SetPosition({0, 0, 0});
        return Tween(unit)
            .MoveTo({2, 0, 0}, 0.5f)
            .Meanwhile()
            .Value(0, 3, 0.25f, [this](float y) { unit.SetPosition({unit.Position().x, y, 0}); })
            .Then(Note("there"))
            .Wait(1)
            .Then(Note("waited"))
            .MoveLocalX(6, AtSpeed(8))
            .Then(Note("back"))
            .At(1, Note("one second"));
    };
    // The handle is dropped here, and the tween plays without it.
    start();
    Frame(0.25);
    ExpectAt(1, 3);
    unit.SetPosition({1, 0, 0});  // its own part is over, so this stays
    Frame(0.25);
    ExpectAt(2, 0);
    EXPECT_THAT(Taken(), ElementsAre("there"));
    // The time is 1.75 s: 0.25 s of the second move at speed 8 lead from 2 to 4. The notes come in
    // the order of their time, not of the chain.
    Frame(1.25);
    ExpectAt(4);
    EXPECT_THAT(Taken(), ElementsAre("one second", "waited"));
    Frame(0.3);
    ExpectAt(6);
    EXPECT_THAT(Taken(), ElementsAre("back"));

    start().Unscaled();
    // One step passes the whole chain. The second move still has to start from where the first one
    // ended.
    StepOnce(10);
    ExpectAt(6, 3);
    EXPECT_THAT(Taken(), ElementsAre("there", "one second", "waited", "back"));
}

TEST_F(TweenTest, StandsStillWithTheGameUnlessUnscaled) {
    Time::SetScale(0);
    Object& mark = Object::Make("Mark");
    // Even a move of no length waits until game time passes.
    Tween(unit).MoveLocalX(1, 0).Then(Note("scaled"));
    Tween(mark).MoveLocalX(1, 0.2f).Unscaled();
    Frame();
    ExpectAt(0);
    EXPECT_FLOAT_EQ(mark.Position().x, 0.5f);
    Time::SetScale(2);
    Frame();
    EXPECT_THAT(Taken(), ElementsAre("scaled"));
}

TEST_F(TweenTest, CanBeStoppedAndTurnedBack) {
    Tween away = Tween(unit).MoveLocalX(4, 1).Then(Note("away"));
    Frame(0.5);
    away.Stop();
    EXPECT_FALSE(away.IsRunning());
    // Starts from 2, where the first move was stopped. Halfway, InQuad has covered a quarter of
    // the way: 2 - 2 * 0.25 = 1.5.
    Tween back = Tween(unit).MoveLocalX(0, 1).Ease(Ease::InQuad).Then([&] {
        Note("back")();
        away.Stop();  // long over: nothing happens
        Tween(unit).MoveLocalX(9, 1);
    });
    Frame(0.5);
    ExpectAt(1.5f);
    Frame(0.5);
    ExpectAt(0);
    // The unit has a new tween by now, but this handle speaks only for its own.
    EXPECT_FALSE(back.IsRunning());
    Frame(0.5);
    ExpectAt(4.5f);
    EXPECT_THAT(Taken(), ElementsAre("back"));
    StopTweens(unit);
    Frame(0.5);
    ExpectAt(4.5f);
}

TEST_F(TweenTest, EndsSilentlyWithItsTarget) {
    Object& keeper = Object::Make("Keeper");
    Owner& owner = keeper.Add<Owner>();
    unit.SetParent(&keeper);
    int steps = 0;
    // Would end within the first frame and tell "object" if the destroyed unit did not take it
    // along.
    Tween ofObject = Tween(unit).Value(0, 1, 0.05f, [&](float) { ++steps; }).Then(Note("object"));
    Tween ofComponent = Tween(owner).Value(0, 1, 0.25f, [&](float) { ++steps; }).Then(Note("component"));
    // The owner is removed at 0.15 s, before its own tween of 0.25 s can end, so "component" is
    // never told.
    Tween(keeper).Wait(0.15f).Then([&] { keeper.Remove(owner); }).Wait(1).Then(Note("keeper"));
    unit.Destroy();
    EXPECT_FALSE(ofObject.IsRunning());
    Frame();
    EXPECT_EQ(steps, 1);
    Frame();
    EXPECT_FALSE(ofComponent.IsRunning());
    keeper.SetActive(false);  // hidden objects go on
    Frame(2);
    EXPECT_THAT(Taken(), ElementsAre("keeper"));
}

TEST_F(TweenTest, ShakingLeavesNoTraceOnOtherMoves) {
    Tween(unit).Shake(0.5f, 3, 40);
    Tween(unit).MoveLocalX(10, 1);
    float farthest = 0;
    for (int i = 1; i <= 4; ++i) {
        Frame();
        // The move alone would stand at i after i frames, so the distance to that point is the
        // shaking, which may not exceed its strength of 3.
        farthest = std::max(farthest, glm::distance(unit.Position(), Vec3(i, 0, 0)));
        EXPECT_LE(farthest, 3);
    }
    // Shows that there was any shaking at all.
    EXPECT_GT(farthest, 0.01f);
    Frame();
    // The shaking is over after 0.5 s, and the move is exactly where it would be without it.
    ExpectAt(5);
    Tween shake = Tween(unit).Shake(9, 3);
    Frame();
    // Stopping takes the last offset back at once, without waiting for a frame.
    shake.Stop();
    ExpectAt(6);
    Frame(1);
    ExpectAt(10);
}

TEST_F(TweenTest, TurnsItsFrontToAPoint) {
    unit.SetPosition({1, 0, 1});
    // The front turns from z to x, a quarter turn, so half the time gives 45 degrees and x =
    // sqrt(0.5). The second turn aims at the unit's own place, which has no direction, and must
    // leave the front as it is.
    Tween(unit).LookAt({5, 0, 1}, 0.2f).Then([&] { Tween(unit).LookAt(unit.WorldPosition(), 0.1f); });
    Frame();
    Vec3 front = unit.WorldRotation() * Vec3(0, 0, 1);
    EXPECT_NEAR(front.x, std::sqrt(0.5f), 1e-4f);
    Frame();
    Frame();
    front = unit.WorldRotation() * Vec3(0, 0, 1);
    EXPECT_NEAR(front.x, 1, 1e-4f);
}
