#include "core/assets/load_run.h"

#include <algorithm>

#include "core/assets/asset_bundle_manager.h"
#include "core/notices.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/draw/quality.h"
#include "engine/log.h"

namespace {

// So many bundles are on their way at once: small ones would else cost a frame each.
constexpr size_t AHEAD = 12;

std::shared_ptr<const void> ReadObject(const Bundle& bundle, const AssetData& asset) {
    const std::string& name = asset.assetName;
    switch (asset.assetType) {
        case AssetKind::Template:
            return bundle.Has(BundlePart::Template, name) ? LoadedBundles::FindTemplate(name) : nullptr;
        case AssetKind::Text: {
            auto text = bundle.ReadText(name);
            return text ? std::make_shared<const std::string>(std::move(*text)) : nullptr;
        }
        case AssetKind::Atlas:
        case AssetKind::AtlasComponent:
            return bundle.Has(BundlePart::Atlas, name) ? Atlas::Named(name) : nullptr;
        case AssetKind::Sound:
            return bundle.Has(BundlePart::Sound, name) ? LoadedBundles::FindSound(name) : nullptr;
        case AssetKind::Texture:
            return bundle.Has(BundlePart::Texture, name) ? Texture::Named(name) : nullptr;
        case AssetKind::None:
            break;
    }
    return nullptr;
}

// Puts one asset of a loaded bundle into the map; false when the bundle does not have it.
bool LoadObject(const Bundle& bundle, const AssetData& asset, AssetMap& target) {
    if (asset.assetName.empty() || target.contains(asset.assetName)) return true;
    if (asset.assetType == AssetKind::None) {
        target[asset.assetName] = {};
        return true;
    }
    auto object = ReadObject(bundle, asset);
    if (!object) {
        Log::Error("LoadObject asset is null - ", asset.assetName);
        return false;
    }
    AssetKind kind = asset.assetType == AssetKind::AtlasComponent ? AssetKind::Atlas : asset.assetType;
    target[asset.assetName] = {kind, std::move(object)};
    return true;
}

}  // namespace

bool IsFrameUsedUp() {
    const double share = 0.6 / std::max(Graphics::targetFrameRate, 1);
    return Time::RealTime() - Time::UnscaledSinceStart() > share;
}

void LoadRun::AddWithDependencies(const AssetData& entry, const AssetBundleManager& manager) {
    for (const std::string& bundle : manager.GetManifests().NeedsOf(entry.assetBundleName)) {
        bool known = std::any_of(entries.begin(), entries.end(),
                                 [&](const AssetData& each) { return each.assetBundleName == bundle; });
        if (!known) entries.emplace_back(bundle, "");
    }
    entries.push_back(entry);
}

Task LoadAll(std::shared_ptr<LoadRun> run, AssetBundleManager& manager) {
    if (run->entries.empty()) co_return;
    if (!manager.GetManifests().Server()) {
        if (!run->isSpare) ReportDataError("ManiFest file is null");
        run->failed = true;
        co_return;
    }
    BundleSource& source = manager.GetSource();
    size_t ahead = 0;
    for (; run->done < run->entries.size(); ++run->done) {
        if (IsFrameUsedUp()) co_await NextFrame();
        for (; ahead < std::min(run->done + AHEAD, run->entries.size()); ++ahead) {
            const AssetData& next = run->entries[ahead];
            if (!run->IsThere(next) && !run->bundles.contains(next.assetBundleName))
                run->bundles[next.assetBundleName] = source.Bring(next.assetBundleName, run->isSpare);
        }
        const AssetData& asset = run->entries[run->done];
        if (run->IsThere(asset)) continue;
        const TaskHandle loading = run->bundles[asset.assetBundleName];
        if (!run->isSpare) source.Watch(asset.assetBundleName);
        if (loading.IsRunning()) co_await loading;
        if (!run->isSpare) source.progress = 1;
        BundleRef bundle = LoadedBundles::Get(asset.assetBundleName);
        if (!bundle || !LoadObject(*bundle, asset, *run->target)) run->failed = true;
    }
}
