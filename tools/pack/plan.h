#pragma once

#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/assets/bundle.h"

// One asset and the source file it is made from (relative to the content folder).
struct ContentAsset {
    BundlePart part;
    std::string name;
    std::string source;
};

struct ContentBundle {
    std::vector<ContentAsset> assets;
    std::vector<std::string> needs;  // bundles to load before, in loading order; worked out from the layouts
};

// Which assets go into which bundle.
struct ContentPlan {
    std::map<std::string, ContentBundle> bundles;
    std::map<std::string, std::string> texts;    // every source file that is used
    std::vector<std::string> forgotten;          // layouts and scenes that no bundle takes
    std::set<std::string, std::less<>> sprites;  // of all atlases, by name and by "atlas/name"

    const ContentAsset* Find(BundlePart part, std::string_view name) const;
    // The bundle that holds an asset of any kind, or an empty text.
    std::string Holding(std::string_view name) const;

    struct Place {
        std::string bundle;
        ContentAsset asset;
    };
    std::map<std::string, Place, std::less<>> assets;  // all, by name
};

// Every file below a folder, in order; none when there is no such folder.
std::vector<std::filesystem::path> ListFiles(const std::filesystem::path& folder);

// Reads all of `content`/bundles/ and finds the sources that it names. Throws ContentFault.
ContentPlan ReadPlan(const std::filesystem::path& content);
