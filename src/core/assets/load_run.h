#pragma once

#include <memory>
#include <vector>

#include "core/assets/asset_map.h"
#include "engine/time/task.h"

class AssetBundleManager;

// One list of assets on its way into a map, with the bundles that it depends on. The list of a scene
// change, a scene and a side request are all loaded like this.
struct LoadRun {
    std::vector<AssetData> entries;
    AssetMapRef target;
    size_t done = 0;
    bool failed = false;  // an entry did not load

    // The entry behind every bundle that it needs and that the list does not hold yet.
    void AddWithDependencies(const AssetData& entry, const AssetBundleManager& manager);
    float Share() const { return entries.empty() ? 0 : static_cast<float>(done) / entries.size(); }
};

// Works the list off in order; an entry that fails does not stop the others.
Task LoadAll(std::shared_ptr<LoadRun> run, AssetBundleManager& manager);
