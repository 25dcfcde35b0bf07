#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/assets/asset_map.h"
#include "core/assets/bundles/bundle_source.h"
#include "core/assets/bundles/full_download.h"
#include "core/assets/bundles/manifests.h"
#include "core/assets/load_run.h"
#include "core/singletons.h"

namespace AssetUtility {
// The folder of the asset server for the platform that the client runs on; empty for unknown ones.
std::string GetPlatformName();
}  // namespace AssetUtility

// Every asset that the client shows or reads is asked for here by bundle and name, loaded once, and found
// again by its name alone. A scene change fills the pending list and names the next scene; the loading
// scene then runs StartAssetLoadAddList. Whatever comes beside that is a LoadSpareAsset, unless the game
// cannot go on without it.
class AssetBundleManager : public TSingletonMonoDD<AssetBundleManager>, public FullDownload {
public:
    static constexpr float TIME_OUT = 600;

    AssetBundleManager() : FullDownload(*this), manifests_(*this), source_(*this) {}
    void Created() override;
    void AfterFrame() override;

    // Where bundles come from.
    void SetDownloadURL(const std::string& url);
    const std::string& BaseDownloadingURL() const { return baseDownloadingURL_; }
    std::string StreamPath() const;
    Manifests& GetManifests() { return manifests_; }
    const Manifests& GetManifests() const { return manifests_; }
    BundleSource& GetSource() { return source_; }
    Task CheckVersion();

    // What has been downloaded.
    void AddDownAssetData(const std::string& key, const std::string& hash, bool isSave);
    bool IsDownloaded(const std::string& bundle, const std::string& hash) const;
    void SaveDownloadRecord() { isFileSave_ = true; }

    // The pending list of the next scene change.
    void AddLoadAsset(const std::vector<AssetData>& list);
    void AddLoadAsset(std::string bundle, std::string asset, AssetKind kind);
    void ClearLoadAsset();
    const std::vector<AssetData>& PendingAssets() const { return loadingAssets_; }
    void SetNextScene(AssetData scene) { nextSceneData_ = std::move(scene); }
    // Loads the pending list and then the next scene (without a callback, or with isNextScene). The caller
    // runs the task, so it ends with the caller's object.
    Task StartAssetLoadAddList(AssetResult callback, bool isNextScene, bool isCheckVersion);
    // Opens a scene with all that it needs, once it is loaded. Asked again while it is on its way: nothing.
    void LoadScene(std::string bundle, std::string scene);

    // Loads what the game can do without, like a figure to look at, into `loaded`, which then holds exactly
    // these. In silence: only the callback hears of a failure. Its place stays empty, and whoever still wants
    // it asks anew at the next look, and SPARE_AGAIN seconds later.
    void LoadSpareAsset(std::vector<AssetData> list, AssetMapRef loaded, AssetResult callback);
    static constexpr float SPARE_AGAIN = 20;
    // The same for what the player has to wait for, one request after the other.
    void LoadNeededAsset(std::vector<AssetData> list, AssetMapRef loaded, AssetResult callback,
                         bool showLoading);

    // The asset of that name, or none. A miss with isShowError ends in the data-error message.
    template <class T>
    typename AssetType<T>::Result GetAsset(const std::string& name, bool isCacheRemove = false,
                                           bool isShowError = true);
    bool IsLoadAsset(const std::string& name) const { return cache_->contains(name); }

    // Something is on its way, and the player may be waiting for it.
    bool IsLoading() const;
    float GetAllDownloadPercent() const { return main_ ? main_->Share() : 0; }
    float GetSubDownloadPercent() const { return source_.progress; }

    void CheckCash();
    void UnLoadBundle(const std::string& name);
    void UnloadBundleAll();
    // The full clear of a restart; ends every task of this manager.
    void DisposeAsset();

private:
    struct SideRequest {
        std::vector<AssetData> list;
        AssetMapRef loaded;
        AssetResult callback;
        bool showLoading;
        bool isSpare = false;
    };

    // One that is under way, and who waits for it.
    struct Spare {
        AssetResult callback;
        TaskHandle task;
    };

    Task LoadSceneTask(AssetData scene);
    Task LoadOnTheSide(SideRequest request);
    void BeginSpare(SideRequest request);
    bool IsSpareAwaited() const;
    void KeepSideOverlay();
    void HideSideOverlay();
    void LiftCurtain();
    const Asset* Find(const std::string& name, AssetKind kind, bool isShowError);

    std::string baseDownloadingURL_;
    std::string versionString_;
    bool equalsVersion_ = true;
    bool isFileSave_ = false;
    DownloadAssetData downloadAssetData_;

    Manifests manifests_;
    BundleSource source_;
    AssetMapRef cache_ = std::make_shared<AssetMap>();
    std::vector<AssetData> loadingAssets_;
    std::optional<AssetData> nextSceneData_;
    std::shared_ptr<LoadRun> main_;  // the list being worked off for a scene change

    std::string sceneOnItsWay_;
    TaskHandle sceneTask_;
    long openedAt_ = 0;  // the frame in which a scene came in that is still in the dark
    double openedTime_ = 0;
    std::deque<SideRequest> loadAssetStack_;
    TaskHandle sideTask_;
    std::vector<SideRequest> spareStack_;
    std::vector<Spare> spares_;
    int sideOverlay_ = 0;
    bool isSideAwaited_ = false;  // by a player who is told so
};

template <class T>
typename AssetType<T>::Result AssetBundleManager::GetAsset(const std::string& name, bool, bool isShowError) {
    const Asset* asset = Find(name, AssetType<T>::KIND, isShowError);
    if (!asset) return {};
    if constexpr (std::is_base_of_v<Component, T>)
        return TemplateOf<T>(std::static_pointer_cast<const Template>(asset->object));
    else if constexpr (std::is_same_v<T, Texture>)
        return std::const_pointer_cast<T>(std::static_pointer_cast<const T>(asset->object));
    else
        return std::static_pointer_cast<const T>(asset->object);
}
