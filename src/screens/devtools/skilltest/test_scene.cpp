/*
 * Starts from fresh tables and assets, loads the start group and then goes on to the skill battle.
 * The load calls StartSkillTest when it ends, which hands the pets placed in this scene to
 * SkillTestScene and loads that scene.
 */
#include "screens/devtools/skilltest/test_scene.h"

#include "core/assets/asset_bundle_manager.h"
#include "core/build_settings.h"
#include "core/log/dbg.h"
#include "core/res_mgr.h"
#include "core/sound/sound_manager.h"
#include "data/tables/data_manager.h"
#include "screens/devtools/open_scene.h"
#include "screens/devtools/skilltest/skill_test_scene.h"
#include "screens/travel/asset_groups.h"

namespace TestScene {

COMPONENT(TestScene)

void TestScene::Open() {
    OpenDeveloperScene("scene/testscene/start", "TestScene");
}

void TestScene::Started() {
    DataManager::Delete();
    AssetBundleManager& assets = *AssetBundleManager::Instance();
    assets.DisposeAsset();
    Dbg::Instance().Init();
    // Has to be set before loading starts; isDebug picks the folder below the patch server.
    assets.SetDownloadURL(BuildSettings::Get().patchServer + (isDebug ? "patch/debug/" : "patch/real/"));
    SoundManager::Instance()->Init();

    // What the game loads before its title.
    std::vector<AssetData> first;
    AssetGroups::Add(first, AssetGroups::START);
    assets.AddLoadAsset(first);
    Run(assets.StartAssetLoadAddList({this, &TestScene::StartSkillTest}, false, false));
}

void TestScene::StartSkillTest(bool) {
    auto read = [](const auto& places) {
        std::vector<TestPet> pets;
        // Copies only the TestPet part of the component, so the list does not depend on this
        // scene's objects.
        for (const auto& place : places) pets.push_back(*place);
        return pets;
    };
    // Filled before the change of scene, because SkillTestScene reads these static lists when it
    // starts.
    SkillTestScene::playerPets = read(_PlayerTestPet);
    SkillTestScene::enemyPets = read(_EnemyTestPet);
    ResMgr::Load(
        {{"scene/testscene/skilltest", "SkillTest"},
         {AssetGroups::FEMALE, AssetEntry{"ui/common", "BattleHud"}, AssetEntry{"ui/battle", "PetHpBar"}},
         DataManager::GetStrTableList()});
}

}  // namespace TestScene
