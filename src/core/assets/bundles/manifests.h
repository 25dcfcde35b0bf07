#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/assets/manifest.h"
#include "engine/scene/tasks/task.h"

class AssetBundleManager;

// What the asset server offers, and what ships with the application: hash and dependencies of every
// bundle. The server's manifest is fetched once, and anew when its files no longer fit; whoever needs it
// meanwhile waits for the same fetch.
class Manifests {
public:
    explicit Manifests(AssetBundleManager& manager) : manager_(manager) {}

    // Makes sure that the server's manifest is there, unless nobody can be asked yet whether to go on trying.
    Task Ensure();
    // For new files that have come since, in one attempt. What is loaded already stays as it is.
    Task Renew();
    // The last attempt has brought the list: it is the asset server that answers.
    bool IsRenewed() const { return isRenewed_; }
    void Clear();

    const BundleManifest* Server() const { return server_.get(); }
    // The hash that the server gives for a bundle; empty for one it does not know.
    std::string HashOf(const std::string& bundle) const;
    // The application ships the same version as the server.
    bool IsPackagedCurrent(const std::string& bundle) const;
    // The bundles that must be loaded before this one, in order.
    std::vector<std::string> NeedsOf(const std::string& bundle) const;

private:
    Task Fetch();
    void ReadPackaged();

    AssetBundleManager& manager_;
    std::shared_ptr<const BundleManifest> server_;
    std::shared_ptr<const BundleManifest> packaged_;
    bool isRenewed_ = false;
    TaskHandle fetching_;
};
