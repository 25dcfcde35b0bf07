#pragma once

#include <set>
#include <string>
#include <unordered_map>

#include "engine/assets/bundle.h"
#include "engine/record/fields.h"
#include "engine/record/ordered_map.h"
#include "engine/scene/tasks/task.h"

class AssetBundleManager;

// The version of each bundle that was last downloaded; "download_asset_data.bin".
struct DownloadAssetData {
    OrderedMap<std::string, std::string> downloadAssetData;
    FIELDS(DownloadAssetData, downloadAssetData)
};

// Brings bundles into memory: the copy that ships with the application when it is current, else the
// server's, which is kept on the device. Tasks that want the same bundle share one load.
class BundleSource {
public:
    explicit BundleSource(AssetBundleManager& manager) : manager_(manager) {}

    // When the task has ended, the bundle is among the loaded ones, if there is such a thing. While it does
    // not come the player is asked whether to go on trying, unless all who want it can do without.
    TaskHandle Bring(const std::string& name, bool isSpare = false);
    // Whose progress is of interest.
    void Watch(const std::string& name) {
        watched_ = name;
        progress = 0;
    }

    float progress = 0;  // 0 to 1

private:
    Task BringAlone(std::string name);
    Task FromServer(std::string name, std::string hash);
    Task ReadFile(std::string name, std::string path, std::string hash);
    bool IsSpare(const std::string& name) const { return spare_.contains(name); }

    AssetBundleManager& manager_;
    std::unordered_map<std::string, TaskHandle> bringing_;
    std::set<std::string> spare_;
    std::string watched_;
};
