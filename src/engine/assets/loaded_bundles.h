#pragma once

#include <string>
#include <string_view>

#include "engine/assets/bundle.h"

// All bundles in memory by name, and the place where layouts and widgets find by name what stands in
// any of them: a layout used in another, an atlas, a sound. Asset names are one name space over all
// bundles. What was found lives on as long as somebody holds it, also after its bundle has left.
class LoadedBundles {
public:
    // A name that is there already keeps its bundle.
    static void Add(const std::string& name, BundleRef bundle);
    // Every bundle below a folder, for tools and tests that do without a server.
    static void AddFolder(const std::string& folder);
    static BundleRef Get(std::string_view name);
    static void Remove(std::string_view name);
    static void Clear();

    // The loaded bundle that holds an asset, or none.
    static BundleRef Holding(BundlePart part, std::string_view asset);
    static TemplateRef FindTemplate(std::string_view name);
    static std::shared_ptr<const SoundClip> FindSound(std::string_view name);
};
