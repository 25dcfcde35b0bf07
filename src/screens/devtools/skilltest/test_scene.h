#pragma once

#include <vector>

#include "screens/devtools/skilltest/test_pet.h"

namespace TestScene {

// Where a trial of skills starts: it says who meets whom, and goes on to the battle as every change of scene
// does, with all that is loaded from the patch server.
class TestScene : public Component {
public:
    // Its bundles must be loaded.
    static void Open();
    void Started() override;

private:
    void StartSkillTest(bool isMissing);

    bool isDebug = true;  // the assets that are not for players yet
    std::vector<Ref<TestPetPlace>> _PlayerTestPet, _EnemyTestPet;

    FIELDS(TestScene, isDebug, _PlayerTestPet, _EnemyTestPet)
};

}  // namespace TestScene
