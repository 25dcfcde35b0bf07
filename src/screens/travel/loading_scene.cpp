/*
 * Takes the game through a loading screen in steps: read the tables, send the queued requests,
 * load the assets and move on to the next scene. Frame() starts the requests and the assets when
 * loadStep_ says so; the steps in between wait for callbacks. The queue and the flags isDBLoad and
 * isMoveLobby are static, because they are filled before the scene exists. Each is used up by one
 * run, so that the next loading starts from the defaults.
 */
#include "screens/travel/loading_scene.h"

#include <cmath>

#include "core/assets/asset_bundle_manager.h"
#include "core/at_restart.h"
#include "core/global/global_data.h"
#include "core/notices.h"
#include "core/res_mgr.h"
#include "core/sleep/sleep_mode.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/config.h"
#include "engine/random.h"
#include "engine/toolkit/touch/progress_bar.h"
#include "ui/pieces/label_localize.h"

COMPONENT(AniObject)
COMPONENT(LoadingScene)

const AtRestart forgetLoading(&LoadingScene::Reset);

// Shows one picture and hides the rest; with three the order is 0, 1, 2, 0. The test for an empty
// list also keeps the remainder from dividing by zero.
void AniObject::ShowNext() {
    if (aniList.empty()) return;
    for (size_t i = 0; i < aniList.size(); ++i) aniList[i]->SetActive(i == aniIdx_);
    aniIdx_ = (aniIdx_ + 1) % aniList.size();
}

void LoadingScene::AddPacket(SendInfo sendInfo) {
    // The second value tells SendPackets whether a refusal bars the way.
    sendQueue_.emplace_back(SendData{.info = std::move(sendInfo)}, false);
}

void LoadingScene::AddNeeded(SendInfo sendInfo) {
    sendQueue_.emplace_back(SendData{.info = std::move(sendInfo)}, true);
}

void LoadingScene::Reset() {
    sendQueue_.clear();
    isDBLoad = true;
    isMoveLobby = false;
}

void LoadingScene::Started() {
    // Destroyed() takes this back, so the two belong together.
    SleepMode::isLoading = true;
    _SubLoadingBar->Set(0);
    _SubLoadingBar->Owner().SetActive(false);
    _MainLoadingBar->Set(0);
    if (!DataManager::Instance().isInit && isDBLoad)
        LoadTables();
    else
        loadStep_ = LoadStep::SendPacket;
    // A request to skip the tables counts for one opening only.
    isDBLoad = true;

    ChangeAni();
    // Unscaled time keeps the pictures changing even when the game's time stands still.
    CallEvery<&LoadingScene::ChangeAni>(0.3f, 0.3f, TimeKind::Unscaled);
    ShowTip();
    const bool isKorean = Data::GlobalData::Instance()->GetMyLanguage() == "KO";
    _LoadingImageKR->SetActive(isKorean);
    _LoadingImageEN->SetActive(!isKorean);
}

void LoadingScene::ShowTip() {
    const auto& table = DataManager::Instance()._GlobalConfigureTable;
    if (!table) return;
    const int number = Random::Range(0, static_cast<int>(table->loadingtip.size()));
    // The number drawn may have no row; the label then keeps its text.
    if (const auto* tip = table->loadingtip.Get(number)) _LoadingTip->SetText(tip->m_strtipdsc);
}

void LoadingScene::LoadTables() {
    loadStep_ = LoadStep::Database;
    hasTables_ = true;
    AssetBundleManager& assets = *AssetBundleManager::Instance();
    // The tables use the same load list as the next scene, so that scene's assets are set aside
    // here and put back in LoadAssets().
    tempLoadingAsset_ = assets.PendingAssets();
    assets.ClearLoadAsset();
    assets.AddLoadAsset(DataManager::GetStrTableList());
    assets.AddLoadAsset(DataManager::GetLoadAssetList());
    Run(assets.StartAssetLoadAddList({this, &LoadingScene::DBLoadComplete}, false, false));
}

// The flag is not used, as ReadTables() checks isInit itself.
void LoadingScene::DBLoadComplete(bool) {
    Run(ReadTables());
}

Task LoadingScene::ReadTables() {
    co_await DataManager::Instance().InitBeside();
    // A table is damaged: a message stands, and the restart is the way on.
    if (!DataManager::Instance().isInit) co_return;
    // Comes after the tables are in and before the step that lets the requests go out.
    Data::UserData::Instance().Init();
    AssetBundleManager::Instance()->ClearLoadAsset();
    loadStep_ = LoadStep::SendPacket;
}

void LoadingScene::Frame() {
    if (loadStep_ == LoadStep::SendPacket)
        SendPackets();
    else if (loadStep_ == LoadStep::Asset)
        LoadAssets();
    const AssetBundleManager& assets = *AssetBundleManager::Instance();
    const float piece = assets.GetSubDownloadPercent();
    if (piece > 0) _SubLoadingBar->Owner().SetActive(true);  // something has to be fetched
    _SubLoadingBar->Set(piece);
    _MainLoadingBar->Set(Share());
}

// With tables and requests, the tables fill 0 to 0.4, the requests 0.4 to 0.6 and the assets the
// rest: 12 of 24 answers give 0.5. A part that does not occur leaves its share to the assets.
// SendPacketIng is entered only with a filled queue, so sent_ is not 0 in the division.
float LoadingScene::Share() const {
    const float list = AssetBundleManager::Instance()->GetAllDownloadPercent();
    const float afterTables = hasTables_ ? 0.4f : 0;
    const float afterRequests = afterTables + (sent_ > 0 ? 0.2f : 0);
    switch (loadStep_) {
        case LoadStep::Database:
            return afterTables * list;
        case LoadStep::SendPacketIng:
            return std::lerp(afterTables, afterRequests, float(answered_) / float(sent_));
        case LoadStep::Asset:
            return afterRequests;
        case LoadStep::AssetLoading:
            return std::lerp(afterRequests, 1.0f, list);
        default:
            return afterTables;
    }
}

void LoadingScene::SendPackets() {
    if (sendQueue_.empty()) {
        loadStep_ = LoadStep::Asset;
        return;
    }
    loadStep_ = LoadStep::SendPacketIng;
    _SubLoadingBar->Owner().SetActive(false);  // until the next file
    sent_ = sendQueue_.size();
    // The queue is emptied before the first request goes out, so one added meanwhile cannot
    // disturb the loop, and none is sent twice.
    for (auto& [request, isNeeded] : std::exchange(sendQueue_, {})) {
        request.callback = {this, &LoadingScene::CountAnswer};
        if (isNeeded) request.refusal = {this, &LoadingScene::Bar};
        HttpManager::SendPost(std::move(request));
    }
    // Carries only a callback and marks the end of the batch.
    HttpManager::SendPost(SendData{.callback = {this, &LoadingScene::EndSendPacket}});
}

void LoadingScene::Bar() {
    isBarred_ = true;
    Notices::ShowRestart("통신 오류가 발생하였습니다.\n타이틀로 이동합니다.");
}

void LoadingScene::LoadAssets() {
    loadStep_ = LoadStep::AssetLoading;
    AssetBundleManager& assets = *AssetBundleManager::Instance();
    // Empty when no tables were read; the manager's list is then still the right one and must not
    // be cleared.
    if (!tempLoadingAsset_.empty()) {
        assets.ClearLoadAsset();
        assets.AddLoadAsset(std::exchange(tempLoadingAsset_, {}));
    }
    // Cleared on use, or the next loading would lead to the lobby as well.
    if (std::exchange(isMoveLobby, false)) {
        assets.AddLoadAsset(ResMgr::GetLobbyData());
        assets.SetNextScene({"scene/lobby", "Lobby"});
    }
    Run(assets.StartAssetLoadAddList({}, true, true));
}

void LoadingScene::ChangeAni() {
    for (const Ref<AniObject>& each : _AniObjects) each->ShowNext();
}

void LoadingScene::Destroyed() {
    SleepMode::isLoading = false;
}
