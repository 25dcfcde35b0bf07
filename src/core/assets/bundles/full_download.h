#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/assets/asset_data.h"
#include "engine/scene/tasks/task.h"

class AssetBundleManager;

// One bundle to fetch.
struct AllDownloadData {
    std::string bundleName;
    std::string url;
    std::string hash;
};

enum class AllDownloadStep {
    None,
    DataCheck,
    DataSizeCheck,
    DataSizeShow,
    DataSizeShowComplete,
    Download,
    Complete,
    Error,  // the device is full
    End,
};

// Fetches every changed bundle at once, so that later scene changes find all on the device: first a check
// which bundles changed and how large they are, then, when the player agrees, the download. Screens show
// the fields below and move the step on where the player decides.
class FullDownload {
public:
    explicit FullDownload(AssetBundleManager& manager) : manager_(manager) {}

    void StartAllAssetBundleDownload(AssetResult callback);
    // What can follow later is not worth a question: a download that fails then counts as complete.
    void AllDownloadStart(bool canFollowLater = false);

    std::vector<AllDownloadData> _AllDownloadList;
    AllDownloadStep allDownloadStep = AllDownloadStep::None;
    bool followsLater = false;  // it is over, but not all has come: the rest does when it is needed
    int allDownloadCount = 0;
    int allDownloadCountMax = 0;
    float allDownloadProgress = 0;
    int64_t allDownloadSize = 0;  // bytes

private:
    Task Check(AssetResult callback);
    Task Download(bool canFollowLater);
    Task RenewHashes();

    AssetBundleManager& manager_;
    TaskHandle task_;
};
