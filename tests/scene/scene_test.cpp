/*
 * Drives a world by hand, one Frame at a time, and compares the journal with the expected order of
 * steps and hooks. A Witness writes an entry such as "a.Frame" for its hooks, and Witness::When
 * ties an action to one entry, to run once inside that hook. In this way the tests add, hide,
 * destroy or throw in the middle of a frame. Taken hands out the journal and empties it, so an
 * early call drops the entries of the set-up.
 */
#include "engine/scene/callback.h"
#include "stage.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The higher ORDER puts its Frame and AfterFrame behind those of a plain Witness, even if it was
// made first. Started does not follow it.
class Late : public Witness {
public:
    static constexpr int ORDER = 100;
};

// Fits something to what others have made of it.
class Fitter : public Component {
public:
    // This is its only hook, so nothing has to run earlier in the frame before it may fit things.
    void AfterFrame() override { Stage::journal.push_back("fitted"); }
};

// Under a shown parent, or none, Created and Shown are written before this returns; under a hidden
// one nothing is.
Witness& AddWitness(std::string name, Object* parent = nullptr) {
    return Object::Make(std::move(name), parent).Add<Witness>();
}

}  // namespace

TEST_F(Stage, AFrameRunsItsStepsInTheirOrder) {
    // The inner function keeps its own copy of the pointer, because it runs long after note has
    // returned.
    auto note = [](const char* entry) { return [entry] { journal.push_back(entry); }; };
    Object::Make("late").Add<Late>();
    Witness& early = AddWitness("early");
    world.AddStep(World::Step::Input, note("input"));
    world.AddStep(World::Step::Inbox, note("inbox"));
    world.AddStep(World::Step::Waiting, note("waiting"));
    world.AddStep(World::Step::BeforeEnd, note("before end"));
    world.AddStep(World::Step::End, note("end"));
    world.Post(note("posted"));
    // By then early has had its own AfterFrame. It is destroyed here but cleared away only between
    // "before end" and "end".
    Witness::When("late.AfterFrame", [&](Witness&) { early.Owner().Destroy(); });
    Taken();
    Frame();
    EXPECT_THAT(Taken(), ElementsAre("input", "posted", "inbox", "waiting", "late.Started", "early.Started",
                                     "early.Frame", "late.Frame", "early.AfterFrame", "late.AfterFrame",
                                     "before end", "early.Hidden", "early.Destroyed", "end"));
}

TEST_F(Stage, WhatComesInTheMiddleOfAFrameIsStartedBeforeItIsDrawn) {
    AddWitness("a");
    Witness::When("a.Frame", [](Witness&) { AddWitness("b"); });
    Frame();
    // Made during a.Frame, b gets neither Frame nor AfterFrame this time, but its Started is made
    // up for at the end.
    EXPECT_THAT(Taken(), ElementsAre("a.Created", "a.Shown", "a.Started", "a.Frame", "b.Created", "b.Shown",
                                     "a.AfterFrame", "b.Started"));
    // What an answer opens at the end of a frame, too, with all that it brings along.
    Witness::When("a.AfterFrame", [](Witness&) {
        // Made while c is being started, d must still be started in the same frame.
        Witness::When("c.Started", [](Witness& c) { AddWitness("d", &c.Owner()); });
        AddWitness("c");
    });
    Frame();
    EXPECT_THAT(Taken(), ElementsAre("a.Frame", "b.Frame", "a.AfterFrame", "c.Created", "c.Shown",
                                     "b.AfterFrame", "c.Started", "d.Created", "d.Shown", "d.Started"));
    // Takes its child d along, so that only a and b are left for the next checks.
    world.FindObject("c")->Destroy();
    Frame();
    Taken();
    // Shown again in the middle of a frame, what was started before still takes part in the rest of it.
    Witness::When("a.Frame", [&](Witness& a) {
        a.Owner().SetActive(false);
        a.Owner().SetActive(true);
    });
    Frame();
    EXPECT_THAT(Taken(),
                ElementsAre("a.Frame", "a.Hidden", "a.Shown", "b.Frame", "a.AfterFrame", "b.AfterFrame"));
    // Who has nothing to do before it fits things at once, or they would be seen unfitted.
    Witness::When("a.Frame", [](Witness&) { Object::Make("late").Add<Fitter>(); });
    Frame();
    // The witness b above missed AfterFrame in the frame it came in; the Fitter must not.
    EXPECT_THAT(Taken(), Contains("fitted"));
}

TEST_F(Stage, HidingReachesAllBelowAndNobodyHiddenTakesPart) {
    Witness& top = AddWitness("top");
    Witness& below = AddWitness("below", &top.Owner());
    Witness& asleep = AddWitness("asleep", &top.Owner());
    asleep.Owner().SetActive(false);
    Taken();
    top.Owner().SetActive(false);
    // IsShown depends on the parents as well, ActiveSelf on the object's own switch alone.
    EXPECT_FALSE(below.Owner().IsShown());
    EXPECT_TRUE(below.Owner().ActiveSelf());
    Frame();
    // Already hidden, asleep gets no second Hidden, and no Frame entry follows for anyone.
    EXPECT_THAT(Taken(), ElementsAre("top.Hidden", "below.Hidden"));
    top.Owner().SetActive(true);
    EXPECT_THAT(Taken(), ElementsAre("top.Shown", "below.Shown"));
    below.SetEnabled(false);
    below.SetEnabled(true);
    EXPECT_THAT(Taken(), ElementsAre("below.Hidden", "below.Shown"));
    // Moving below a hidden parent hides a shown object just as switching it off would.
    below.Owner().SetParent(&asleep.Owner());
    EXPECT_THAT(Taken(), ElementsAre("below.Hidden"));
    // Added while out of sight: created at the first showing.
    AddWitness("new", &asleep.Owner());
    EXPECT_THAT(Taken(), IsEmpty());
    asleep.Owner().SetActive(true);
    // The late Created comes before all Shown entries; asleep and below had theirs when they were
    // made.
    EXPECT_THAT(Taken(), ElementsAre("new.Created", "asleep.Shown", "below.Shown", "new.Shown"));
}

TEST_F(Stage, AHookMayHideItsOwnObject) {
    AddWitness("a");
    Witness::When("a.Started", [](Witness& a) { a.Owner().SetActive(false); });
    Frame();
    // Hidden from within Started, a gets no Frame or AfterFrame in what is left of the frame.
    EXPECT_THAT(Taken(), ElementsAre("a.Created", "a.Shown", "a.Started", "a.Hidden"));
}

TEST_F(Stage, DestroyedObjectsCountNoMoreButAreFoundUntilTheFrameEnds) {
    Object& list = Object::Make("list");
    Ref<Witness> first = &AddWitness("cell", &list);
    Ref<Object> cell = &first->Owner();
    Witness& second = AddWitness("cell", &list);
    int calls = 0;
    // Tied to first: once that component is gone, a call does nothing and the callback counts as
    // empty, so calls stays at 1.
    Callback<void()> callback(first.get(), [&] { ++calls; });
    callback();

    cell->Destroy();
    // A second Destroy changes nothing.
    cell->Destroy();
    EXPECT_EQ(list.ChildCount(), 1u);
    // Both cells have the same name; the dying one is passed over and the second found.
    EXPECT_EQ(list.Find("cell"), &second.Owner());
    EXPECT_EQ(world.FindAll<Witness>().size(), 1u);
    EXPECT_TRUE(cell && first && first->Owner().IsDying());
    Taken();
    Frame();
    EXPECT_FALSE(cell || first);
    callback();
    EXPECT_EQ(calls, 1);
    EXPECT_FALSE(callback);

    // Destroyed together, and by the last hook of one of them: itself, its child, another one.
    Witness& parent = AddWitness("parent");
    Object& child = AddWitness("child", &parent.Owner()).Owner();
    Taken();
    AddWitness("brother", &parent.Owner());
    Taken();
    Witness::When("parent.Destroyed", [&](Witness& self) {
        child.Destroy();
        self.Owner().SetActive(false);
        self.Owner().SetActive(true);
        // Destroyed while others are being cleared away, list must still go in the same frame,
        // with the cell below it.
        list.Destroy();
    });
    parent.Owner().Destroy();
    // Empties the journal just before the clearing away, so that only its entries are compared.
    // Hidden is among them: it comes then, not at the call of Destroy.
    world.AddStep(World::Step::BeforeEnd, [] { Taken(); });
    Frame();
    // Each object leaves once, though child was destroyed twice over, and switching the dying
    // parent off and on writes nothing more.
    EXPECT_THAT(Taken(),
                ElementsAre("parent.Hidden", "child.Hidden", "brother.Hidden", "parent.Destroyed",
                            "child.Destroyed", "brother.Destroyed", "cell.Hidden", "cell.Destroyed"));
    EXPECT_THAT(world.Roots(), IsEmpty());
}

TEST_F(Stage, AFaultInAHookIsReportedWithItsPlaceAndTheFrameGoesOn) {
    std::vector<std::string> faults;
    world.SetFaultHandler([&](const std::string& place, const std::string& reason) {
        faults.push_back(place + ": " + reason);
    });
    Object& town = Object::Make("Town");
    AddWitness("a", &town);
    AddWitness("b");
    Taken();
    Witness::When("a.Frame", [](Witness&) { throw std::runtime_error("no such pet"); });
    Frame();
    // The throw ends only that one hook: b still has its Frame, and a itself its AfterFrame.
    EXPECT_THAT(Taken(),
                ElementsAre("a.Started", "b.Started", "a.Frame", "b.Frame", "a.AfterFrame", "b.AfterFrame"));
    // The place names the component, the hook and the path of the object from its root.
    EXPECT_THAT(faults, ElementsAre("Witness Frame on Town/a: no such pet"));
}

TEST_F(Stage, ComponentsCanBeRemovedWhileTheirCodeRuns) {
    Ref<Witness> a = &AddWitness("a");
    // The component goes while its own Frame is still running; only the component is removed, and
    // its object stays in the world.
    Witness::When("a.Frame", [](Witness& self) { self.Owner().Remove(self); });
    Frame();
    EXPECT_FALSE(a);
    EXPECT_THAT(Taken(), testing::Contains("a.Destroyed"));
    EXPECT_EQ(world.FindObject("a")->Get<Witness>(), nullptr);
}

TEST_F(Stage, EveryLiveComponentGetsTheQuitNoticeOnce) {
    AddWitness("a").Owner().SetActive(false);
    world.Quit();
    // Emptied after Quit, so the notice found below was given by a frame and not by the call
    // itself.
    Taken();
    Frame();
    // A second frame must not repeat the notice.
    Frame();
    EXPECT_THAT(Taken(), ElementsAre("a.Quitting"));
}

TEST_F(Stage, PlacesFollowTheirParents) {
    Object& parent = Object::Make("parent");
    Object& child = Object::Make("child", &parent);
    child.SetPosition({1, 0, 0});
    EXPECT_EQ(child.WorldPosition(), Vec3(1, 0, 0));
    uint32_t version = child.PlaceVersion();
    parent.SetPosition({0, 2, 0});
    parent.SetRotation(glm::angleAxis(glm::radians(90.0f), Vec3(0, 0, 1)));
    parent.SetScale({2, 2, 2});
    EXPECT_NE(child.PlaceVersion(), version);
    // Rotation leaves small rounding errors, so exact comparison would fail.
    auto near = [](Vec3 a, Vec3 b) { return glm::length(a - b) < 1e-5f; };
    // Scaled by 2, (1, 0, 0) becomes (2, 0, 0); a quarter turn makes it (0, 2, 0), and the
    // parent's position adds 2 to y.
    EXPECT_TRUE(near(child.WorldPosition(), {0, 4, 0}));
    // With true the place in the world is kept, so the child's own position and scale take over
    // what the parent gave.
    child.SetParent(nullptr, true);
    EXPECT_TRUE(near(child.Position(), {0, 4, 0}));
    EXPECT_TRUE(near(child.Scale(), {2, 2, 2}));
    child.SetParent(&parent);
    // Without it the child's own numbers stay: (0, 4, 0) is doubled to (0, 8, 0), turned to (-8,
    // 0, 0) and moved to (-8, 2, 0).
    EXPECT_TRUE(near(child.WorldPosition(), {-8, 2, 0}));
    // The child already hangs below parent, so this would close a ring.
    parent.SetParent(&child);  // refused
    EXPECT_EQ(parent.Parent(), nullptr);
}
