/*
 * Keeps one plan maker per destination, filled in by Planner objects, and turns the chosen plan
 * into the asset manager's load list before it opens the loading scene. A restart goes another
 * way, straight to the start-up scene. From LoadInit until RestartDone the shared flag makes
 * further loads and restarts return at once.
 */
#include "core/res_mgr.h"

#include "core/assets/asset_bundle_manager.h"
#include "core/assets/bundles/next_attempt.h"
#include "core/sleep/sleep_mode.h"
#include "engine/log.h"
#include "engine/web/http.h"

namespace {

// Plain pointers: they are entered before the program's other objects are made.
using PlanMaker = ResMgr::Plan (*)();
constinit PlanMaker plans[ResMgr::DESTINATIONS] = {};
bool isRestarting = false;

}  // namespace

ResMgr::Planner::Planner(Destination destination, Plan (*plan)()) {
    plans[destination] = plan;
}

std::vector<AssetData> ResMgr::GetLobbyData() {
    return plans[Lobby] ? plans[Lobby]().assets : std::vector<AssetData>();
}

void ResMgr::Load(Destination destination) {
    if (!isRestarting && plans[destination]) Load(plans[destination]());
}

void ResMgr::Load(const Plan& plan) {
    AssetBundleManager* assets = AssetBundleManager::Instance();
    if (isRestarting || !assets) return;
    if (plan.scene.assetName.empty()) return Log::Error("There is no scene to go to");
    assets->ClearLoadAsset();
    assets->AddLoadAsset(plan.assets);
    assets->AddLoadAsset(plan.effects);
    assets->SetNextScene(plan.scene);
    assets->LoadScene("zinclude/loading", "Loading");
}

void ResMgr::LoadInit() {
    // Without a start scene the flag stays false, so normal loads are not locked out.
    if (isRestarting || !startScene) return;
    isRestarting = true;
    World::Current().OpenScene("Init", *startScene());
}

bool ResMgr::IsRestarting() {
    return isRestarting;
}

bool ResMgr::IsHurried() {
    const AssetBundleManager* assets = AssetBundleManager::Current();
    // A restart or a running request counts at any time; the two loading states count only while
    // no next attempt is asked.
    return isRestarting || Http::IsAnyRunning() ||
           (!IsNextAttemptAsked() && (SleepMode::isLoading || (assets && assets->IsLoading())));
}

void ResMgr::RestartDone() {
    isRestarting = false;
}
