#include "core/assets/asset_bundle_manager.h"

#include <algorithm>
#include <cctype>

#include "core/at_restart.h"
#include "core/build_settings.h"
#include "core/files/file_save_load.h"
#include "core/notices.h"
#include "core/res_mgr.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/draw/gpu/renderer.h"
#include "engine/files/device.h"
#include "engine/layout/readiness.h"
#include "engine/stage/world/sheet.h"
#include "engine/text/trim.h"
#include "engine/toolkit/widget/sprite.h"
#include "engine/web/http.h"

COMPONENT(AssetBundleManager)

namespace {

constexpr const char* RECORD_FILE = "download_asset_data.bin";
constexpr size_t SPARES_AT_ONCE = 6;

// A network that wants a sign-in answers everything with a page of its own.
bool IsVersion(std::string_view text) {
    text = Trim(text);
    return !text.empty() && !text.starts_with('<');
}

std::shared_ptr<const Template> FindSingletonTemplate(const std::string& name) {
    AssetBundleManager* assets = AssetBundleManager::Instance();
    return assets ? assets->GetAsset<Template>(name) : nullptr;
}

const AtRestart forgetAssets([] {
    if (AssetBundleManager* assets = AssetBundleManager::Current()) assets->DisposeAsset();
});

// What developers see in the place of an asset that is not there.
Asset Placeholder(const std::string& name, AssetKind kind) {
    Log::Error("There is no asset ", name);
    if (kind == AssetKind::Texture) return {kind, Texture::Make({1, 1, {255, 0, 255, 255}})};
    if (kind != AssetKind::Template) return {};
    std::string text = name;
    std::replace_if(
        text.begin(), text.end(), [](unsigned char c) { return !std::isalnum(c) && c != '_'; }, ' ');
    return {kind, Template::Read("<Label type=\"heading\" color=\"FF00FF\" text=\"" + text + "?\"/>", name)};
}

bool IsBackdropThere(const Gpu& gpu) {
    const auto isMissing = [&gpu](auto* view) { return gpu.IsExpecting(view->GetTexture()); };
    return std::ranges::none_of(World::Current().FindAll<TextureView>(), isMissing) &&
           std::ranges::none_of(World::Current().FindAll<Sheet>(), isMissing);
}

}  // namespace

std::string AssetUtility::GetPlatformName() {
    switch (RunningPlatform()) {
        case Platform::Android:
            return "Android";
        case Platform::IPhone:
            return "iOS";
        case Platform::Web:
            return "WebGL";
        case Platform::Windows:
            return "StandaloneWindows";
        case Platform::Mac:
            return "OSX";
        default:
            return "";
    }
}

void AssetBundleManager::Created() {
    SingletonTemplates::find = &FindSingletonTemplate;
    SetDownloadURL(BuildSettings::Get().PatchRoot());
    FileSaveLoad::LoadFile(downloadAssetData_, RECORD_FILE, false);
}

bool AssetBundleManager::IsLoading() const {
    return (main_ && main_->done < main_->entries.size()) || sceneTask_.IsRunning() ||
           sideTask_.IsRunning() || IsSpareAwaited() || openedAt_ != 0;
}

// By somebody who is still there.
bool AssetBundleManager::IsSpareAwaited() const {
    const auto isAwaited = [](const auto& request) { return static_cast<bool>(request.callback); };
    return std::ranges::any_of(spareStack_, isAwaited) || std::ranges::any_of(spares_, isAwaited);
}

// The new scene comes out of the dark when it has been drawn with all its figures and pictures. Where they
// take longer the pictures in sight are enough, on a very slow device the backdrop. A loading picture that is
// gone in a moment is not shown at all: the dark covers it, and nothing blinks.
void AssetBundleManager::LiftCurtain() {
    constexpr double FOR_ALL = 2, LONGEST_DARK = 6, WORTH_SHOWING = 0.4;
    Renderer* renderer = Renderer::Current();
    if (openedAt_ == 0 || Time::FrameCount() < openedAt_) return;
    if (Time::FrameCount() == openedAt_) openedTime_ = Time::RealTime();  // its first frame takes long
    const double inTheDark = Time::RealTime() - openedTime_;
    auto isReady = [&] {
        const Gpu& gpu = renderer->Driver();
        if (inTheDark >= LONGEST_DARK) return IsBackdropThere(gpu);
        if (renderer->DrawnFrame() < openedAt_) return false;
        return inTheDark < FOR_ALL ? !IsSpareAwaited() && !gpu.IsExpecting() : !gpu.IsShort();
    };
    if (renderer && !isReady()) return;
    if (World::Current().ActiveScene() == "Loading" && inTheDark < WORTH_SHOWING) return;
    openedAt_ = 0;
    Notices::OpenCurtain();
    for (const Object* root : World::Current().Roots())
        ExpectPictures(*root);  // windows that are still closed
}

void AssetBundleManager::AfterFrame() {
    LiftCurtain();
    if (isFileSave_) {
        isFileSave_ = false;
        FileSaveLoad::SaveFile(downloadAssetData_, RECORD_FILE, false);
    }
    std::erase_if(spares_, [](const Spare& each) { return !each.callback || !each.task.IsRunning(); });
    while (spares_.size() < SPARES_AT_ONCE && !spareStack_.empty()) {
        SideRequest newest = std::move(spareStack_.back());  // that is what the player looks at now
        spareStack_.pop_back();
        if (newest.callback) BeginSpare(std::move(newest));
    }
    if (sideTask_.IsRunning()) return KeepSideOverlay();
    HideSideOverlay();  // a task that broke off has left it
    if (!loadAssetStack_.empty()) {
        SideRequest request = std::move(loadAssetStack_.front());
        loadAssetStack_.pop_front();
        sideTask_ = Run(LoadOnTheSide(std::move(request)));
    }
}

void AssetBundleManager::SetDownloadURL(const std::string& url) {
    baseDownloadingURL_ = url + AssetUtility::GetPlatformName() + "/";
    Log::Info("SetDownloadURL : ", baseDownloadingURL_);
}

std::string AssetBundleManager::StreamPath() const {
    return BuildSettings::Get().packagedAssets + "/";
}

Task AssetBundleManager::CheckVersion() {
    const std::string address = baseDownloadingURL_ + "version.txt";
    HttpAnswer answer = co_await Http::Get(address, {.timeout = TIME_OUT, .maxBytes = 4096});
    if (!answer.Ok() || !IsVersion(answer.body)) {
        Log::Error("CheckVersion() ", answer.code, " - ", answer.Ok() ? "no version" : answer.errorText,
                   " - ", address);
        equalsVersion_ = true;
        co_return;
    }
    Log::Info("AssetBundle Version - ", answer.body);
    equalsVersion_ = versionString_.empty() || versionString_ == answer.body;
    versionString_ = answer.body;
}

void AssetBundleManager::AddDownAssetData(const std::string& key, const std::string& hash, bool isSave) {
    if (IsDownloaded(key, hash)) return;
    downloadAssetData_.downloadAssetData[key] = hash;
    isFileSave_ = isFileSave_ || isSave;
}

bool AssetBundleManager::IsDownloaded(const std::string& bundle, const std::string& hash) const {
    const std::string* known = downloadAssetData_.downloadAssetData.Get(bundle);
    return known && *known == hash;
}

void AssetBundleManager::AddLoadAsset(const std::vector<AssetData>& list) {
    for (const AssetData& asset : list)
        if (!IsLoadAsset(asset.assetName)) loadingAssets_.push_back(asset);
}

void AssetBundleManager::AddLoadAsset(std::string bundle, std::string asset, AssetKind kind) {
    loadingAssets_.emplace_back(std::move(bundle), std::move(asset), kind);
}

void AssetBundleManager::ClearLoadAsset() {
    loadingAssets_.clear();
    main_ = nullptr;
    source_.progress = 0;
}

Task AssetBundleManager::StartAssetLoadAddList(AssetResult callback, bool isNextScene, bool isCheckVersion) {
    // Whoever is on the way into a fight has paid for it: new files wait for the way back.
    const bool isPaidFor = nextSceneData_ && nextSceneData_->assetName == "BattleBridge";
    if (isCheckVersion && !isPaidFor) {
        co_await CheckVersion();
        if (!equalsVersion_) {
            Notices::ShowRestart("데이터가 패치되었습니다.\n타이틀로 이동합니다.");
            co_return;
        }
    }
    if (isCheckVersion) CheckCash();
    if (!manifests_.Server()) co_await manifests_.Ensure();

    auto run = std::make_shared<LoadRun>();
    run->target = cache_;
    for (const AssetData& asset : loadingAssets_) run->AddWithDependencies(asset, *this);
    if (nextSceneData_) run->AddWithDependencies(*nextSceneData_, *this);
    main_ = run;
    co_await LoadAll(run, *this);

    if (main_ != run) co_return;  // another scene change has replaced the list
    loadingAssets_.clear();
    if (callback) callback(run->failed);
    if (!manifests_.Server()) co_return;  // a message stands
    if (nextSceneData_ && (!callback || isNextScene)) {
        AssetData scene = *std::exchange(nextSceneData_, std::nullopt);
        co_await LoadSceneTask(scene);
    }
}

void AssetBundleManager::LoadScene(std::string bundle, std::string scene) {
    if (sceneTask_.IsRunning() && sceneOnItsWay_ == scene) return;
    sceneTask_.Stop();
    sceneOnItsWay_ = scene;
    if (Notices::curtain) Notices::curtain->BlockTouches();
    sceneTask_ = Run(LoadSceneTask(AssetData(std::move(bundle), std::move(scene))));
}

Task AssetBundleManager::LoadSceneTask(AssetData scene) {
    co_await manifests_.Ensure();
    auto run = std::make_shared<LoadRun>();
    run->target = cache_;
    run->AddWithDependencies(scene, *this);
    co_await LoadAll(run, *this);

    if (ResMgr::IsRestarting()) co_return;
    BundleRef bundle = LoadedBundles::Get(scene.assetBundleName);
    TemplateRef source = bundle ? bundle->ReadScene(scene.assetName) : nullptr;
    if (!source) {
        Notices::OpenCurtain();
        ReportDataError("Scene is missing - " + scene.assetBundleName + " " + scene.assetName);
        co_return;
    }
    auto made = World::Current().MakeScene(scene.assetName, *source);
    for (const TemplateRef& window : LayoutsHeldBy(*source)) {
        if (IsFrameUsedUp()) co_await NextFrame();
        MakeAhead(*made, window);
    }
    source_.progress = 0.9f;
    if (Notices::curtain) {
        openedAt_ = 0;  // whatever the scene before still waited for: it stays dark
        Notices::curtain->Close();
        co_await Seconds(SceneCurtain::SECONDS, TimeKind::Unscaled);
    }
    if (ResMgr::IsRestarting()) co_return;  // since the scene was begun
    World::Current().LetIn(made);
    openedAt_ = Time::FrameCount() + 1;  // this task may end with the old scene
    co_await NextFrame();
    source_.progress = 1;
}

void AssetBundleManager::LoadNeededAsset(std::vector<AssetData> list, AssetMapRef loaded,
                                         AssetResult callback, bool showLoading) {
    if (loaded)
        loadAssetStack_.push_back({std::move(list), std::move(loaded), std::move(callback), showLoading});
}

void AssetBundleManager::LoadSpareAsset(std::vector<AssetData> list, AssetMapRef loaded,
                                        AssetResult callback) {
    const bool isAtHand = std::ranges::all_of(
        list, [](const AssetData& each) { return LoadedBundles::Get(each.assetBundleName) != nullptr; });
    SideRequest request{std::move(list), std::move(loaded), std::move(callback), false, true};
    isAtHand ? BeginSpare(std::move(request)) : spareStack_.push_back(std::move(request));
}

void AssetBundleManager::BeginSpare(SideRequest request) {
    AssetResult callback = request.callback;
    TaskHandle task = Run(LoadOnTheSide(std::move(request)));
    spares_.push_back({std::move(callback), std::move(task)});
}

Task AssetBundleManager::LoadOnTheSide(SideRequest request) {
    if (!request.isSpare) {
        isSideAwaited_ = request.showLoading;
        KeepSideOverlay();
    }
    CheckCash();
    if (!manifests_.Server() && !request.isSpare) co_await manifests_.Ensure();
    auto run = std::make_shared<LoadRun>();
    run->target = std::make_shared<AssetMap>();
    run->isSpare = request.isSpare;
    for (const AssetData& asset : request.list) run->AddWithDependencies(asset, *this);
    co_await LoadAll(run, *this);

    if (!request.isSpare) HideSideOverlay();
    *request.loaded = std::move(*run->target);
    request.callback(run->failed);
}

// Game requests that are answered meanwhile take it away, and may cover the screen themselves before.
void AssetBundleManager::KeepSideOverlay() {
    if (isSideAwaited_ && Notices::overlay == 0 && Notices::hiddenIn != Time::FrameCount())
        sideOverlay_ = Notices::ShowLoading(true, false);
}

// Only its own, not that of a game request.
void AssetBundleManager::HideSideOverlay() {
    isSideAwaited_ = false;
    const int own = std::exchange(sideOverlay_, 0);
    if (own != 0 && own == Notices::overlay) Notices::HideLoading();
}

const Asset* AssetBundleManager::Find(const std::string& name, AssetKind kind, bool isShowError) {
    auto found = cache_->find(name);
    if (found == cache_->end()) {
        if (!isShowError || name.empty()) return nullptr;
        if (BuildSettings::Get().isDebug)
            if (Asset shown = Placeholder(name, kind); shown.object)
                return &(cache_->insert_or_assign(name, std::move(shown)).first->second);
        ReportDataError("GetAsset is null -- " + name);
        return nullptr;
    }
    if (found->second.object && found->second.kind == kind) return &found->second;
    cache_->erase(found);
    Log::Error("GetAsset T as null -- ", name);
    PushFault("GetAsset T as null -- " + name);
    return nullptr;
}

void AssetBundleManager::CheckCash() {
    std::erase_if(*cache_, [](const auto& entry) { return !entry.second.object; });
}

void AssetBundleManager::UnLoadBundle(const std::string& name) {
    LoadedBundles::Remove(name);
}

void AssetBundleManager::UnloadBundleAll() {
    LoadedBundles::Clear();
    cache_->clear();
}

void AssetBundleManager::DisposeAsset() {
    StopTasks();
    manifests_.Clear();
    UnloadBundleAll();
    ClearLoadAsset();
    openedAt_ = 0;
    loadAssetStack_.clear();
    spareStack_.clear();
    spares_.clear();
    sideOverlay_ = 0;
    nextSceneData_.reset();
    allDownloadStep = AllDownloadStep::None;
    versionString_.clear();
}
