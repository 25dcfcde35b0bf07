// A fault in a component of the running client reaches whoever collects faults.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/notices.h"
#include "core/res_mgr.h"
#include "engine/scene/world.h"
#include "engine/sound/output.h"

namespace {

std::vector<std::string> collected;

class Stumbler : public Component {
public:
    void Frame() override { throw std::runtime_error("a stone"); }
};

}  // namespace

TEST(Faults, OfComponentsAreCollected) {
    collected.clear();
    SoundOutput::UseMemory();  // the start opens it, for the tests of sound in this program too
    World world{std::make_unique<ManualClock>()};
    faultCollector = [](const std::string& text) { collected.push_back(text); };
    ResMgr::LoadInit();
    world.RunFrame();
    Object::Make("Path").Add<Stumbler>();
    world.RunFrame();
    faultCollector = nullptr;
    EXPECT_THAT(collected, testing::ElementsAre("Stumbler Frame on Path: a stone"));
}
