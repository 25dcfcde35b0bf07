/*
 * Keeps the loaded bundles in one table and, beside it, an index from asset names to the bundle
 * that answers for them. Add fills both, Holding reads the index, and the Find functions ask the
 * bundle found there for the asset itself. Remove builds both anew from the bundles that stay.
 */
#include "engine/assets/loaded_bundles.h"

#include <filesystem>
#include <functional>
#include <map>
#include <set>

#include "engine/log.h"

namespace {

// Sizes the holders, which are indexed by the value of the part: a part left out here would have
// its assets missing from the index.
constexpr BundlePart PARTS[] = {BundlePart::Scene, BundlePart::Template, BundlePart::Text,
                                BundlePart::Atlas, BundlePart::Sound,    BundlePart::Texture};

template <class T>
using ByName = std::map<std::string, T, std::less<>>;

struct Loaded {
    ByName<BundleRef> bundles;
    ByName<BundleRef> holders[std::size(PARTS)];  // of each asset

    // The first entry stays, so of two bundles with the same asset the one entered earlier
    // answers.
    void Enter(const BundleRef& bundle) {
        for (BundlePart part : PARTS)
            for (std::string& name : bundle->Names(part))
                holders[size_t(part)].emplace(std::move(name), bundle);
    }
};

Loaded& All() {
    static Loaded loaded;
    return loaded;
}

// The bundle to ask; a name that none has is logged once. The packer has no bundles yet and checks names
// itself.
BundleRef Ask(BundlePart part, std::string_view asset) {
    // One set for all parts, kept also after Clear: a name missed as a template is not logged
    // again as a sound.
    static std::set<std::string, std::less<>> missed;
    BundleRef bundle = LoadedBundles::Holding(part, asset);
    if (!bundle && !asset.empty() && !All().bundles.empty() && missed.emplace(asset).second)
        Log::Warning("No loaded bundle has the asset ", asset);
    return bundle;
}

}  // namespace

void LoadedBundles::Add(const std::string& name, BundleRef bundle) {
    Template::SetFinder(FindTemplate);
    // A bundle whose name is taken must not reach Enter, or its assets would be found without it
    // being in the table.
    if (bundle && All().bundles.emplace(name, bundle).second) All().Enter(bundle);
}

void LoadedBundles::AddFolder(const std::string& folder) {
    namespace fs = std::filesystem;
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        const std::string name = fs::relative(entry.path(), folder).string();
        // Version text and manifest lie beside them.
        if (!entry.is_regular_file() || name == "version.txt" || name == fs::path(folder).filename())
            continue;
        // Spares opening an archive that Add would drop.
        if (Get(name)) continue;
        if (BundleRef bundle = Bundle::Open(entry.path().string())) Add(name, std::move(bundle));
    }
}

BundleRef LoadedBundles::Get(std::string_view name) {
    auto found = All().bundles.find(name);
    return found == All().bundles.end() ? nullptr : found->second;
}

void LoadedBundles::Remove(std::string_view name) {
    // The index does not tell who else has an asset, so the others are entered again and what the
    // removed bundle hid is found. They come in order of name, which then decides between
    // duplicates.
    ByName<BundleRef> left = std::move(All().bundles);
    Clear();
    for (auto& [key, bundle] : left)
        if (key != name) Add(key, std::move(bundle));
}

void LoadedBundles::Clear() {
    All() = {};
}

BundleRef LoadedBundles::Holding(BundlePart part, std::string_view asset) {
    const auto& holders = All().holders[size_t(part)];
    auto found = holders.find(asset);
    return found == holders.end() ? nullptr : found->second;
}

TemplateRef LoadedBundles::FindTemplate(std::string_view name) {
    BundleRef bundle = Ask(BundlePart::Template, name);
    return bundle ? bundle->ReadTemplate(name) : nullptr;
}

std::shared_ptr<const SoundClip> LoadedBundles::FindSound(std::string_view name) {
    BundleRef bundle = Ask(BundlePart::Sound, name);
    return bundle ? bundle->ReadSound(name) : nullptr;
}
