/*
 * Works out which source files go into which bundle, by matching the patterns in bundles/ against
 * the files in the content folders. Each pattern that fits a source leads from Add through
 * AddSource, which picks the kind of asset by folder, to AddAsset, which keeps names unique over
 * the whole plan. file_ and text_ hold the listing being read, so that faults can point to its
 * line. The first fault is thrown and ends the reading.
 */
#include "tools/pack/plan.h"

#include <algorithm>

#include "engine/files/files.h"
#include "engine/record/ordered_map.h"
#include "engine/text/utf8.h"
#include "tools/pack/art/painter.h"
#include "tools/pack/json_file.h"

namespace fs = std::filesystem;

namespace {

using Listing = OrderedMap<std::string, std::vector<std::string>>;

// True when `name` fits a pattern in which "*" stands for anything but a slash and "{}" for the same, which
// is handed out.
bool Fits(std::string_view pattern, std::string_view name, std::string& held) {
    // The pattern "{}_*" on "a_b_c" tries "" for the braces, which fails at the underscore, then
    // "a", which fits with "b_c" for the star. The shortest text that lets the rest fit is thus
    // the one handed out.
    if (pattern.empty()) return name.empty();
    const bool holds = pattern.starts_with("{}");
    if (!holds && pattern.front() != '*')
        return !name.empty() && pattern.front() == name.front() &&
               Fits(pattern.substr(1), name.substr(1), held);
    // Without a slash, find answers npos and the whole rest of the name is the limit.
    const size_t most = std::min(name.find('/'), name.size());
    for (size_t length = 0; length <= most; ++length)
        if (Fits(pattern.substr(holds ? 2 : 1), name.substr(length), held)) {
            // Set only once everything after it has fitted, so a failed match leaves `held` alone.
            // With several "{}" the first one writes last and wins.
            if (holds) held = name.substr(0, length);
            return true;
        }
    return false;
}

class PlanReader {
public:
    explicit PlanReader(const fs::path& content) : content_(content) {
        for (const char* folder : {"art", "layouts", "scenes", "sounds", "tables", "texts"})
            for (const fs::path& file : ListFiles(content / folder))
                sources_.push_back(file.lexically_relative(content).generic_string());
        // Sorted so that the plan does not depend on the order in which a file system lists its
        // files.
        std::sort(sources_.begin(), sources_.end());
    }

    ContentPlan Read() {
        std::vector<fs::path> files;
        for (const auto& entry : fs::recursive_directory_iterator(content_ / "bundles"))
            if (entry.path().extension() == ".json") files.push_back(entry.path());
        std::sort(files.begin(), files.end());
        for (const fs::path& file : files) ReadFile(file);
        // A source has an entry in texts as soon as a pattern has taken it, so the ones without
        // are left over.
        for (const std::string& source : sources_)
            if (source.ends_with(".xml") && !plan_.texts.contains(source)) plan_.forgotten.push_back(source);
        return std::move(plan_);
    }

private:
    void ReadFile(const fs::path& path) {
        // Add takes file and text from these members, so both are set before its first call.
        file_ = path.lexically_relative(content_).generic_string();
        text_ = ReadSource(file_);
        for (const auto& [bundle, patterns] : ReadJsonFile<Listing>(file_, text_))
            for (const std::string& pattern : patterns) Add(bundle, pattern);
    }

    std::string ReadSource(const std::string& source) const {
        std::optional<std::string> text = ReadWholeFile((content_ / source).string());
        if (!text) throw ContentFault(source, 0, "it cannot be read");
        return std::move(*text);
    }

    void Add(const std::string& bundle, const std::string& pattern) {
        const int line = LineOfKey(text_, bundle);
        if (bundle != LowerCase(bundle))
            throw ContentFault(file_, line, bundle + ": names of bundles are lower case");
        const size_t gap = bundle.find("{}");
        bool found = false;
        for (const std::string& source : sources_) {
            std::string held;
            if (!Fits(pattern, source, held)) continue;
            found = true;
            std::string name = bundle;
            // The bundle "scene_{}" with the pattern "scenes/{}.xml" puts "scenes/Market.xml" into
            // "scene_market".
            if (gap != bundle.npos) name.replace(gap, 2, LowerCase(held));
            AddSource(name, source, line);
        }
        // A pattern that fits nothing is a fault, which catches misspelt and outdated ones.
        if (!found) throw ContentFault(file_, line, "no source fits \"" + pattern + "\"");
    }

    void AddSource(const std::string& bundle, const std::string& source, int line) {
        // The folder and the ending are dropped, so "layouts/town/Shop.xml" becomes the asset
        // "Shop" and clashes with a Shop in another folder.
        const std::string stem = fs::path(source).stem().string();
        // A source that several patterns fit is read once. The reference to its text stays good,
        // since a std::map does not move its elements.
        const auto [known, isNew] = plan_.texts.try_emplace(source);
        std::string& text = known->second;
        if (isNew) text = ReadSource(source);
        if (source.starts_with("layouts/")) {
            AddAsset(bundle, {BundlePart::Template, stem, source}, line);
        } else if (source.starts_with("scenes/")) {
            AddAsset(bundle, {BundlePart::Scene, stem, source}, line);
        } else if (source.starts_with("tables/") || source.starts_with("texts/")) {
            AddAsset(bundle, {BundlePart::Text, stem, source}, line);
        } else if (source.starts_with("sounds/")) {
            AddAsset(bundle, {BundlePart::Sound, stem, source}, line);
        } else {
            // Only art/ is left here. An atlas is one asset whose pictures become sprites;
            // otherwise each picture is a texture of its own, and many assets may share one
            // source.
            const ArtFile art = ListArt(text, source);
            RefuseDoubledNames(source, text);
            if (art.isAtlas) AddAsset(bundle, {BundlePart::Atlas, stem, source}, line);
            for (const ArtPicture& picture : art.pictures)
                if (art.isAtlas)
                    plan_.sprites.insert({picture.name, stem + "/" + picture.name});
                else
                    AddAsset(bundle, {BundlePart::Texture, picture.name, source}, line);
        }
    }

    void AddAsset(const std::string& bundle, ContentAsset asset, int line) {
        const auto [known, isNew] = plan_.assets.emplace(asset.name, ContentPlan::Place{bundle, asset});
        if (!isNew && known->second.asset.source == asset.source && known->second.bundle == bundle) return;
        if (!isNew)
            throw ContentFault(file_, line,
                               asset.source + ": there is another asset \"" + asset.name + "\" in " +
                                   known->second.asset.source + " (bundle " + known->second.bundle + ")");
        plan_.bundles[bundle].assets.push_back(std::move(asset));
    }

    fs::path content_;
    std::vector<std::string> sources_;
    ContentPlan plan_;
    std::string file_;
    std::string text_;
};

}  // namespace

const ContentAsset* ContentPlan::Find(BundlePart part, std::string_view name) const {
    // The pointer leads into the map and stays good while the entry is there, also when others are
    // added.
    auto found = assets.find(name);
    return found != assets.end() && found->second.asset.part == part ? &found->second.asset : nullptr;
}

std::string ContentPlan::Holding(std::string_view name) const {
    auto found = assets.find(name);
    return found == assets.end() ? "" : found->second.bundle;
}

std::vector<fs::path> ListFiles(const fs::path& folder) {
    std::vector<fs::path> files;
    if (!fs::exists(folder)) return files;
    for (const auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file()) files.push_back(entry.path());
    std::sort(files.begin(), files.end());
    return files;
}

ContentPlan ReadPlan(const fs::path& content) {
    return PlanReader(content).Read();
}
