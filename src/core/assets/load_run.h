#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "core/assets/asset_map.h"
#include "engine/scene/tasks/task.h"

class AssetBundleManager;

// One list of assets on its way into a map, with the bundles that it depends on. The list of a scene
// change, a scene and a side request are all loaded like this.
struct LoadRun {
    std::vector<AssetData> entries;
    AssetMapRef target;
    size_t done = 0;
    bool failed = false;   // an entry did not load
    bool isSpare = false;  // the game goes on without it
    // Each bundle is brought once, even if it fails.
    std::unordered_map<std::string, TaskHandle> bundles;

    // The entry behind every bundle that it needs and that the list does not hold yet.
    void AddWithDependencies(const AssetData& entry, const AssetBundleManager& manager);
    // Loaded earlier, by this or another list.
    bool IsThere(const AssetData& entry) const {
        return !entry.assetName.empty() && target->contains(entry.assetName);
    }
    float Share() const { return entries.empty() ? 0 : static_cast<float>(done) / entries.size(); }
};

// Loading leaves a part of each frame to the rest of the game.
bool IsFrameUsedUp();

// Works the list off in order; an entry that fails does not stop the others.
Task LoadAll(std::shared_ptr<LoadRun> run, AssetBundleManager& manager);
