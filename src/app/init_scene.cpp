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
#include "engine/web/http.h"
#include "handlers/player/new_day.h"
#include "net/http_manager.h"
#include "net/signin/social_manager.h"
#include "screens/travel/asset_groups.h"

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
    if (_Error) _Error->SetActive(false);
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
    Run(CheckAuth());
}

Task InitScene::CheckAuth() {
    const std::string address =
        BuildSettings::Get().patchServer + (isDebug ? "c_auth_dev.txt" : "c_auth.txt");
    const HttpAnswer answer =
        co_await Http::Get(address, {.timeout = TIME_OUT, .maxBytes = LONGEST_START_FILE});
    std::optional<std::string> text;
    if (answer.Ok())
        text = answer.body;
    else
        Log::Error("CheckAuth() ", answer.code, " - ", answer.errorText, " - ", address);
    Decide(DecideStart(text, version, authData, hasFetched, appState, isDebug));
}

void InitScene::Decide(const StartDecision& decision) {
    appState = decision.appState;
    authData = decision.authData;
    hasFetched |= decision.isFetched;
    if (decision.switchesDebugOn) {
        isDebug = true;
        Dbg::Instance().Init();
    }
    decision.isFatal ? ErrApp() : Init(decision);
}

// From here on the client is as it was after its first launch.
void InitScene::Init(const StartDecision& decision) {
    const bool isShowCouponBtn = decision.isShowCouponBtn.value_or(GlobalData::Instance()->isShowCouponBtn);
    AtRestart::ForgetAll();

    AssetBundleManager& assets = *AssetBundleManager::Instance();
    assets.SetDownloadURL(BuildSettings::Get().PatchRoot());
    if (authData) {
        HttpManager::SetGameServerURL(authData->serverList);
        assets.SetDownloadURL(authData->asset);
    }

    GlobalData::Dispose();
    GlobalData::Instance()->Init();
    GlobalData::Instance()->isShowCouponBtn = isShowCouponBtn;

    NewDay::Instance();

    SocialManager::Dispose();
    SocialManager::Instance()->Init();
    SocialManager::Instance()->CheckSignInService();

    ResMgr::RestartDone();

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

void InitScene::AssetLoadComplete(bool) {
    if (Dbg::IS_LOG && !DBG::DebugWindow::current) MakeFromCache("LogWindow");
    MakeFromCache("ColorSet");
    MakeFromCache("BasicUI");
    MakeFromCache("SleepMode");
    DataManager::Instance().InitStrTable();
    if (!Notices::messages) ErrApp();
    // What failed so far was told to the host of the last run, or to nobody.
    Notices::RepeatRestart();
}

void InitScene::ErrApp() {
    StopTasks();
    if (_Error) _Error->SetActive(true);
}

void InitScene::OnRetry() {
    ResMgr::RestartDone();
    ResMgr::LoadInit();
}
