#include "engine/assets/loaded_bundles.h"

#include <functional>
#include <map>

#include "engine/log.h"
#include "engine/sound/sound_clip.h"

namespace {

using Bundles = std::map<std::string, BundleRef, std::less<>>;

Bundles& All() {
    static Bundles bundles;
    return bundles;
}

// What was found before, as long as somebody holds it; a missing name is logged once.
template <class T>
std::shared_ptr<const T> Find(BundlePart part, std::string_view name,
                              std::shared_ptr<const T> (Bundle::*read)(std::string_view) const) {
    static std::map<std::string, std::weak_ptr<const T>, std::less<>> known;
    static std::map<std::string, bool, std::less<>> missed;
    auto found = known.find(name);
    if (found != known.end())
        if (std::shared_ptr<const T> asset = found->second.lock()) return asset;
    BundleRef bundle = LoadedBundles::Holding(part, name);
    std::shared_ptr<const T> asset = bundle ? (bundle.get()->*read)(name) : nullptr;
    if (asset)
        known.insert_or_assign(std::string(name), asset);
    else if (!name.empty() && missed.emplace(name, true).second)
        Log::Warning("No loaded bundle has the asset ", name);
    return asset;
}

}  // namespace

void LoadedBundles::Add(const std::string& name, BundleRef bundle) {
    if (All().empty()) Template::SetFinder(FindTemplate);
    All().emplace(name, std::move(bundle));
}

BundleRef LoadedBundles::Get(std::string_view name) {
    auto found = All().find(name);
    return found == All().end() ? nullptr : found->second;
}

void LoadedBundles::Remove(std::string_view name) {
    auto found = All().find(name);
    if (found != All().end()) All().erase(found);
}

void LoadedBundles::Clear() {
    All().clear();
}

BundleRef LoadedBundles::Holding(BundlePart part, std::string_view asset) {
    for (const auto& [name, bundle] : All())
        if (bundle && bundle->Has(part, asset)) return bundle;
    return nullptr;
}

TemplateRef LoadedBundles::FindTemplate(std::string_view name) {
    return Find<Template>(BundlePart::Template, name, &Bundle::ReadTemplate);
}

std::shared_ptr<const SoundClip> LoadedBundles::FindSound(std::string_view name) {
    return Find<SoundClip>(BundlePart::Sound, name, &Bundle::ReadSound);
}
