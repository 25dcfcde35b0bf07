#include "core/res_mgr.h"

#include <array>

#include "core/assets/asset_bundle_manager.h"
#include "engine/layout/template.h"

namespace {

std::array<ResMgr::Planner, ResMgr::DESTINATIONS> planners;
TemplateRef startScene;
bool isRestarting = false;

}  // namespace

void ResMgr::SetPlanner(Destination destination, Planner planner) {
    planners[destination] = std::move(planner);
}

void ResMgr::SetStartScene(TemplateRef scene) {
    startScene = std::move(scene);
}

std::vector<AssetData> ResMgr::GetLobbyData() {
    return planners[Lobby] ? planners[Lobby]().assets : std::vector<AssetData>();
}

void ResMgr::Load(Destination destination) {
    AssetBundleManager* assets = AssetBundleManager::Instance();
    if (isRestarting || !assets || !planners[destination]) return;
    Plan plan = planners[destination]();
    assets->ClearLoadAsset();
    assets->AddLoadAsset(plan.assets);
    assets->AddLoadAsset(plan.effects);
    assets->SetNextScene(plan.scene);
    assets->LoadScene("zinclude/loading", "Loading");
}

void ResMgr::LoadInit() {
    if (isRestarting || !startScene) return;
    isRestarting = true;
    World::Current().OpenScene("Init", *startScene);
}

bool ResMgr::IsRestarting() {
    return isRestarting;
}

void ResMgr::RestartBegun() {
    isRestarting = false;
}
