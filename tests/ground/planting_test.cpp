// What a scene plants by itself, and the ground that is baked around it.
#include <gtest/gtest.h>

#include "engine/assets/loaded_bundles.h"
#include "engine/scene/stepped_world.h"
#include "engine/stage/ground/ground.h"
#include "tools/pack/archive.h"
#include "tools/pack/ground.h"

namespace {

// The obstacle makes each planted tree take its place out of the baked ground.
constexpr char TREE[] = R"(<Card name="Tree" height="4"><add.Obstacle size="1,1,1"/></Card>)";
// The path is 3 wide along x = 0. The pond is a diamond around (-6, 0) with its corners 3 away,
// and the gate stands at (8, 8).
constexpr char WOODS[] = R"(
<Scene>
    <Object name="Map">
        <Ground mesh="WoodsGround"><Floor size="30,30"/></Ground>
        <GroundPaper name="Path" bare="true" width="3" points="0,-15,0,15"/>
        <GroundPaper name="Pond" bare="true" points="-9,0,-6,3,-3,0,-6,-3"/>
        <Object name="Gate" x="8" z="8"><add.Trigger size="2,2,2"/></Object>
        <Planting name="Shore" plant="Tree" sprites="reed" count="6" along="Pond" apart="1"/>
        <Planting name="Woods" plant="Tree" sprites="pine" count="60" to="14" apart="1.5"/>
    </Object>
</Scene>)";

class PlantingTest : public testing::Test, public SteppedWorld {};

TEST_F(PlantingTest, LeavesWaysFreeAndNobodyWalksThroughItsTrees) {
    // Has to be loaded before the woods are baked and opened, as they plant it by name.
    LoadedBundles::Add("plants", Bundle::Read(WriteArchive({{"templates/Tree.xml", TREE}})));
    const TemplateRef woods = Template::Read(WOODS, "Woods");
    LoadedBundles::Add("woods", Bundle::Read(WriteArchive({{"texts/WoodsGround", BakeGround(*woods)}})));
    world.OpenScene("Woods", *woods);
    Step(0.02);

    // The pond's rim lies between 2.1 and 3 from its middle, and the trees may stand a little to
    // either side of it.
    for (const Object* shore : world.FindObject("Shore")->Children())
        EXPECT_NEAR(glm::distance(shore->WorldPosition(), Vec3(-6, 0, 0)), 3, 1.5);
    const std::vector<Object*> trees = world.FindObject("Woods")->Children();
    // 60 are asked for, but not all need to find room among the path, the pond and the gate.
    EXPECT_GT(trees.size(), 30u);
    for (const Object* each : trees) {
        const Vec3 place = each->WorldPosition();
        EXPECT_GT(std::abs(place.x), 1.5f) << "on the path";
        // A circle of 2 fits inside the diamond, whose sides come as near as 2.1 to the middle.
        EXPECT_GT(glm::distance(place, Vec3(-6, 0, 0)), 2) << "in the pond";
        EXPECT_FALSE(std::abs(place.x - 8) < 1 && place.z > 3 && place.z < 9) << "before the gate";
        // The scene plants once for baking and once when it opens, and both must choose the same
        // places. Where they do, the tree's own obstacle keeps the nearest ground more than 0.5
        // away; otherwise there could be ground right under it.
        EXPECT_GT(glm::distance(*Ground::Current()->Nearest(place, 5), place), 0.5f) << "baked elsewhere";
    }
    LoadedBundles::Clear();
}

}  // namespace
