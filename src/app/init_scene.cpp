#include "app/init_scene.h"

#include "core/assets/asset_bundle_manager.h"
#include "core/at_restart.h"
#include "core/build_settings.h"
#include "core/global/global_data.h"
#include "core/log/dbg.h"
#include "core/log/debug_window.h"
#include "core/notices.h"
#include "core/res_mgr.h"
#include "core/sound/sound_manager.h"
#include "data/tables/data_manager.h"
#include "engine/toolkit/tween/tweens.h"
#include "engine/web/http.h"
#include "handlers/player/new_day.h"
#include "net/http_manager.h"
#include "net/signin/social_manager.h"
#include "screens/travel/asset_groups.h"
#include "ui/popup/basic_ui.h"

COMPONENT(InitScene)

namespace {

using Data::GlobalData;

constexpr float TIME_OUT = 30;
constexpr int64_t LONGEST_START_FILE = 1 << 20;

void MakeFromCache(const std::string& name) {
    if (TemplateRef source = AssetBundleManager::Instance()->GetAsset<Template>(name))
        Object::Instantiate(*source);
}

}  // namespace

void InitScene::Created() {
    isDebug = BuildSettings::Get().isDebug;
    version = BuildSettings::Get().version;
    World::Current().SetFaultHandler(
        [](const std::string& place, const std::string& reason) { PushFault(place + ": " + reason); });
}

void InitScene::Started() {
    Time::SetScale(1);
    if (!std::exchange(isInit, true)) {
        Log::Info("Init Scene Init!!!!!!");
        Dbg::Instance().Init();
        SoundManager::Instance()->Init();
    }
    Begin();
}

// Nothing of the last visit may lie over this scene, or speak while there is nobody to answer: the popup host
// goes, too, and a new one comes with the first assets.
void InitScene::Begin() {
    AtRestart::ForgetAll();
    if (BasicUI::current) BasicUI::current->Owner().Destroy();
    ResMgr::RestartDone();
    constexpr float TO_BE_MISSED = 1;
    CallAfter<&InitScene::ShowPage>(TO_BE_MISSED, TimeKind::Unscaled);
    Run(CheckAuth());
}

void InitScene::ShowPage() {
    _Page->Owner().SetActive(true);
}

Task InitScene::CheckAuth() {
    const BuildSettings& settings = BuildSettings::Get();
    const std::string address = settings.patchServer + (settings.isDebug ? "c_auth_dev.txt" : "c_auth.txt");
    if (settings.isDebug) Log::Info("Debugging is on, so the start-up file is ", address);
    const HttpAnswer answer =
        co_await Http::Get(address, {.timeout = TIME_OUT, .maxBytes = LONGEST_START_FILE});
    std::optional<StartDecision> decision;
    if (answer.Ok())
        decision = DecideStart(answer.body, version, appState, isDebug);
    else
        Log::Error("CheckAuth() ", answer.code, " - ", answer.errorText, " - ", address);
    decision ? Init(*decision) : ErrApp();
}

// From here on the client is as it was after its first launch.
void InitScene::Init(const StartDecision& decision) {
    appState = decision.appState;
    authData = decision.authData;
    if (decision.switchesDebugOn) {
        isDebug = true;
        Dbg::Instance().Init();
    }

    AssetBundleManager& assets = *AssetBundleManager::Instance();
    assets.SetDownloadURL(BuildSettings::Get().PatchRoot());
    if (authData) {
        HttpManager::SetGameServerURL(authData->serverList);
        assets.SetDownloadURL(authData->asset);
    }

    const bool isShowCouponBtn = decision.isShowCouponBtn.value_or(GlobalData::Instance()->isShowCouponBtn);
    GlobalData::Dispose();
    GlobalData::Instance()->Init();
    GlobalData::Instance()->isShowCouponBtn = isShowCouponBtn;

    NewDay::Instance();

    SocialManager::Dispose();
    SocialManager::Instance()->Init();
    SocialManager::Instance()->CheckSignInService();

    isDownloadAsset_ = true;
    Log::Info("Init Start end !!!!!!!!!");
}

void InitScene::Frame() {
    if (std::exchange(isDownloadAsset_, false)) LoadFirstAssets();
}

void InitScene::LoadFirstAssets() {
    std::vector<AssetData> list;
    AssetGroups::Add(list, AssetGroups::START);
    AssetBundleManager& assets = *AssetBundleManager::Instance();
    assets.ClearLoadAsset();
    assets.AddLoadAsset(list);
    assets.SetNextScene({"scene/title", "Title"});
    Run(assets.StartAssetLoadAddList({this, &InitScene::AssetLoadComplete}, true, false));
}

void InitScene::AssetLoadComplete(bool failed) {
    if (failed) return ErrApp();
    if (Dbg::IS_LOG && !DBG::DebugWindow::current) MakeFromCache("LogWindow");
    MakeFromCache("ColorSet");
    MakeFromCache("BasicUI");
    MakeFromCache("SleepMode");
    DataManager::Instance().InitStrTable();
}

void InitScene::ErrApp() {
    StopTasks();
    AssetBundleManager::Instance()->ClearLoadAsset();  // frames hurry while something loads
    ShowError(true);
    ShowPage();
    _Page->SetProgress(1);
}

// Where the servers refuse at once, it still has to be seen that they were asked.
void InitScene::OnRetry() {
    constexpr float TO_BE_SEEN = 0.5f;
    ShowError(false);
    CallAfter<&InitScene::Begin>(TO_BE_SEEN, TimeKind::Unscaled);
}

void InitScene::ShowError(bool isShown) {
    _Error->SetActive(isShown);
    _Waiting->SetActive(!isShown);
}
