/*
 * Sends agents across a small meadow and checks how they walk, stop, slide and avoid each other,
 * and how obstacles and triggers act on them. The fixture bakes the ground from the scene text,
 * adds it as a bundle and only then opens the scene, which refers to that ground by name. Tests
 * give a destination and step the world in frames of 0.02 seconds until the walker is there.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/assets/loaded_bundles.h"
#include "engine/random.h"
#include "engine/scene/stepped_world.h"
#include "engine/stage/ground/agent.h"
#include "engine/stage/ground/ground.h"
#include "engine/stage/ground/trigger.h"
#include "tools/pack/archive.h"
#include "tools/pack/ground.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// A meadow of 20 by 20 with a wall across its middle that leaves a gap at the right end.
constexpr char MEADOW[] = R"(
<Scene>
    <Ground name="Meadow" mesh="MeadowGround">
        <Floor size="20,20"/>
        <Object name="Wall" x="-2"><add.Obstacle size="16,1,1"/></Object>
    </Ground>
    <Object name="Walker" z="-5"><add.Agent speed="4" acceleration="14" angularSpeed="360"/></Object>
</Scene>)";

class GroundTest : public testing::Test, public SteppedWorld {
protected:
    GroundTest() {
        const TemplateRef scene = Template::Read(MEADOW, "Field");
        EXPECT_EQ(GroundOf(*scene), "MeadowGround");
        LoadedBundles::Add("field", Bundle::Read(WriteArchive({{"texts/MeadowGround", BakeGround(*scene)}})));
        world.OpenScene("Field", *scene);
        Step(0.02);
        walker = world.FindObject("Walker")->Get<Agent>();
    }
    // The loaded bundles are shared by the whole process, so the next test must not find this
    // ground among them.
    ~GroundTest() override { LoadedBundles::Clear(); }

    Vec3 Place() const { return walker->Owner().WorldPosition(); }
    // Walks until it has arrived; answers the seconds that it took, or 0.
    float Arrive(const std::function<void()>& watch = {}) {
        // Gives up after 999 frames, about 20 seconds. The watcher runs after each step and thus
        // sees the last one too.
        for (int frame = 1; frame < 1000; ++frame) {
            Step(0.02);
            if (watch) watch();
            if (walker->RemainingDistance() < 0.05f) return float(frame) * 0.02f;
        }
        return 0;
    }

    Agent* walker = nullptr;
};

TEST_F(GroundTest, WalksAroundWhatStandsInTheWay) {
    ASSERT_TRUE(walker->SetDestination({0, 0, 5}));
    // The straight line is 10 long, but the way round the wall's end at x = 6 is about 16.
    EXPECT_GT(walker->RemainingDistance(), 14);
    float widest = 0;
    const float seconds = Arrive([&] {
        widest = std::max(widest, Place().x);
        // The wall is 16 wide around x = -2 and 1 deep, so it fills x from -10 to 6 and z from
        // -0.5 to 0.5.
        EXPECT_FALSE(std::abs(Place().z) < 0.5f && Place().x < 6) << "walked through the wall";
        EXPECT_NEAR(Place().y, 0, 0.02);
    });
    EXPECT_GT(widest, 6.2f);
    // 16 units at a speed of 4 take 4 seconds, and getting up to speed adds a little.
    EXPECT_NEAR(seconds, 4.7f, 1);
    EXPECT_NEAR(glm::distance(Place(), Vec3(0, 0, 5)), 0, 0.05);
    Step(0.02);
    // A distance of 0 stands for having no path at all, so an agent that has arrived must keep a
    // little more than that until its path is cleared.
    EXPECT_GT(walker->RemainingDistance(), 0) << "nobody would notice the arrival";
    walker->ClearPath();
    EXPECT_EQ(walker->RemainingDistance(), 0);
}

TEST_F(GroundTest, ObeysOnlyWhileItIsThere) {
    walker->SetDestination({5, 0, -5});
    Step(0.2);
    walker->Stop();
    const Vec3 halt = Place();
    Step(0.2);
    // The places are compared exactly: after Stop it may not even glide on. The destination is
    // kept, so Resume needs no new one.
    EXPECT_EQ(Place(), halt);
    walker->Resume();
    Step(0.2);
    EXPECT_GT(Place().x, halt.x);
    Time::SetScale(0);
    Step(0.02);
    const Vec3 frozen = Place();
    Step(0.2);
    EXPECT_EQ(Place(), frozen);
    // The scale is shared, so it is put back before the checks go on.
    Time::SetScale(1);

    walker->Owner().SetActive(false);
    EXPECT_FALSE(walker->SetDestination({0, 0, -5}));
    EXPECT_EQ(walker->RemainingDistance(), 0);
    walker->Owner().SetActive(true);
    EXPECT_FALSE(walker->SetDestination({500, 0, 0})) << "there is no ground anywhere near";
}

TEST_F(GroundTest, ArrivesFromAnywhere) {
    Random::Seed(1);
    for (int i = 0; i < 300; ++i) {
        // The walker is not put back between rounds, so each one starts where the last ended, and
        // the starts vary as much as the goals. The fixed seed lets a failure be repeated.
        walker->SetDestination(*Ground::Current()->RandomPoint({0, 0, 0}, 10));
        const Vec3 from = Place();
        ASSERT_GT(Arrive(), 0) << from.x << " " << from.z << " to " << walker->Destination().x << " "
                               << walker->Destination().z << " at " << Place().x << " " << Place().z;
    }
}

// By joystick, or by anybody who puts it somewhere.
TEST_F(GroundTest, StaysOnTheGroundWhenItIsMoved) {
    // Without the wall these steps would lead from z = -5 to z = 5. The wall stops z a little
    // before its face at -0.5, while x still gets its full 100 * 0.05 = 5.
    for (int i = 0; i < 100; ++i) walker->Move({0.05f, 0, 0.1f});
    EXPECT_LT(Place().z, -0.8f) << "walked into the wall";
    EXPECT_NEAR(Place().x, 5, 0.3) << "it slides along";
    walker->Owner().SetWorldPosition({0, 3, 15});
    Step(0.02);
    // The meadow ends at z = 10, and the walker's middle keeps some distance from the edge. It is
    // also brought down from its height of 3.
    EXPECT_NEAR(Place().z, 9.6f, 0.3);
    EXPECT_NEAR(Place().y, 0, 0.02);
}

TEST_F(GroundTest, ThingsCanBePutInTheWayLater) {
    Object& log = Object::Make("Log");
    log.SetPosition({8, 0, 0});
    // Around x = 8 this reaches from 6 to 10, which is exactly the gap beside the wall.
    log.Add<Obstacle>().size = {4, 1, 1};
    log.Get<Obstacle>()->Carve();
    walker->SetDestination({0, 0, 5});
    Arrive();
    EXPECT_LT(Place().z, 0) << "the gap is closed";
    log.SetActive(false);
    Step(0.02);
    walker->SetDestination({0, 0, 5});
    Arrive();
    EXPECT_NEAR(Place().z, 5, 0.1);
}

TEST_F(GroundTest, WalkersMakeWayForEachOther) {
    Object& other = Object::Make("Other");
    // Stands right in the middle of the straight way from x = -5 to x = 5.
    other.SetPosition({0, 0, -5});
    other.Add<Agent>().priority = 0;
    walker->Owner().SetWorldPosition({-5, 0, -5});
    walker->SetDestination({5, 0, -5});
    float nearest = 100;
    EXPECT_GT(Arrive([&] { nearest = std::min(nearest, glm::distance(Place(), other.WorldPosition())); }), 0);
    EXPECT_GT(nearest, 0.7f);
    // The one with priority 0 must hold its place, so the whole detour falls to the walker.
    EXPECT_NEAR(other.WorldPosition().x, 0, 0.01);
}

TEST_F(GroundTest, NobodyIsHeldBetweenOthersAndAnEdge) {
    Object& other = Object::Make("Other");
    other.Add<Agent>().priority = 0;
    // Tries 7 places across the gap and 9 along it, 63 in all, and the walker has to get past
    // every one in time.
    for (float x = 6.5f; x < 10; x += 0.5f)
        for (float z = -2; z <= 2; z += 0.5f) {
            other.SetPosition({x, 0, z});
            walker->Owner().SetWorldPosition({0, 0, -5});
            walker->SetDestination({0, 0, 5});
            EXPECT_GT(Arrive(), 0) << "somebody stands in the gap, at " << x << " " << z;
        }
}

TEST_F(GroundTest, FindsPlacesToStand) {
    const Ground& ground = *Ground::Current();
    EXPECT_FALSE(ground.Nearest({30, 0, 0}, 5));
    // The point lies 2 beyond the edge at x = 10, so the answer is the nearest place inside it,
    // whereas x = 30 above is out of reach.
    EXPECT_NEAR(ground.Nearest({12, 0, 5}, 5)->x, 9.6f, 0.3);
    Random::Seed(1);
    for (int i = 0; i < 50; ++i) {
        const auto point = ground.RandomPoint({0, 0, 0}, 3);
        ASSERT_TRUE(point);
        // The wall's face is at 0.5, and the points keep a distance from it as well.
        EXPECT_GT(std::abs(point->z), 0.7f);
        EXPECT_LT(glm::length(*point), 6);
    }
}

std::vector<std::string> journal;
// Sits on the same object as the Trigger and notes its calls in the journal, which the test reads.
class Gate : public Component, public TriggerListener {
public:
    void OnTriggerEnter(Object& visitor) override { journal.push_back(visitor.Name() + " in"); }
    void OnTriggerLeave(Object& visitor) override { journal.push_back(visitor.Name() + " out"); }
};

TEST_F(GroundTest, TriggersTellWhoComesAndGoes) {
    // Steps once and empties the journal, so each check sees only what that one step brought.
    auto taken = [this] {
        Step(0.02);
        return std::exchange(journal, {});
    };
    Object& gate = Object::Make("Gate");
    gate.Add<Gate>();
    gate.Add<Trigger>().size = {4, 1, 1};
    gate.SetRotation(glm::angleAxis(glm::radians(90.0f), Vec3(0, 1, 0)));  // it lies along z now
    Object& visitor = Object::Make("Summoner");
    // Inside the box as it was given, 2 to each side along x, but outside the turned one, which
    // reaches only 0.5 that way. The silence shows that the rotation counts.
    visitor.SetPosition({1.5f, 0, 0});
    visitor.Add<Visitor>();
    EXPECT_THAT(taken(), IsEmpty());
    // Within the 2 that the box now reaches along z. The height of 9 does not matter.
    visitor.SetPosition({0, 9, 1.5f});
    EXPECT_THAT(taken(), ElementsAre("Summoner in"));
    EXPECT_THAT(taken(), IsEmpty());
    // Going away tells nobody that the visitor left, but coming back reports it as a new arrival.
    gate.SetActive(false);
    EXPECT_THAT(taken(), IsEmpty());
    gate.SetActive(true);
    EXPECT_THAT(taken(), ElementsAre("Summoner in"));
    visitor.SetPosition({0, 0, 3});
    EXPECT_THAT(taken(), ElementsAre("Summoner out"));
}

}  // namespace
