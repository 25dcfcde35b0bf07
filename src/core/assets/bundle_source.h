#pragma once

#include <string>
#include <unordered_map>

#include "engine/assets/bundle.h"
#include "engine/record/fields.h"
#include "engine/record/ordered_map.h"
#include "engine/time/task.h"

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

    // Sets out for a bundle that will be needed soon.
    void Begin(const std::string& name);
    // Afterwards the bundle is among the loaded ones, if it could be had.
    Task Bring(std::string name);

    // How far the bundle that somebody waits for has come, 0 to 1.
    float progress = 0;

private:
    Task BringAlone(std::string name);
    Task FromServer(std::string name, std::string hash);
    Task ReadFile(std::string name, std::string path, std::string hash);

    AssetBundleManager& manager_;
    std::unordered_map<std::string, TaskHandle> bringing_;
    std::string awaited_;
};
