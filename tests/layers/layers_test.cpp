// The folders of src/ are layers: a file may include what stands in its own layer or below.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>
#include <string>
#include <vector>

namespace {

namespace fs = std::filesystem;

// From the lowest to the highest. Folders on one line may use each other.
const std::vector<std::vector<std::string>> LAYERS = {
    {"engine"},
    {"core"},
    {"signals"},
    {"net"},
    {"data"},
    {"missions"},
    {"battle"},
    {"ui"},
    {"screens/battlescene", "screens/roster", "screens/travel"},
    {"screens/title", "screens/world", "screens/arena", "screens/growth", "screens/craft", "screens/guild",
     "screens/devtools"},
    {"handlers"},
    {"app"},
};

int LayerOf(const std::string& path) {
    for (size_t layer = 0; layer < LAYERS.size(); ++layer)
        for (const std::string& folder : LAYERS[layer])
            if (path.starts_with(folder + "/")) return static_cast<int>(layer);
    return -1;
}

// Answers what is wrong with one include, or an empty text.
std::string Fault(const std::string& file, const std::string& included) {
    int from = LayerOf(file);
    int to = LayerOf(included);
    if (from < 0) return file + " stands in no known layer";
    if (to > from) return file + " includes " + included + " from a layer above";
    return "";
}

}  // namespace

TEST(Layers, NoFileIncludesALayerAboveItsOwn) {
    EXPECT_NE(Fault("core/a.h", "ui/b.h"), "") << "the rule itself must catch an arrow that points up";
    EXPECT_EQ(Fault("ui/b.h", "core/a.h"), "");

    const fs::path root = fs::path(SOURCE_DIR) / "src";
    const std::regex include("^\\s*#\\s*include\\s+\"([^\"]+)\"");
    for (const auto& entry : fs::recursive_directory_iterator(root)) {
        if (!entry.is_regular_file()) continue;
        const std::string file = fs::relative(entry.path(), root).string();
        std::ifstream text(entry.path());
        std::smatch match;
        for (std::string line; std::getline(text, line);)
            if (std::regex_search(line, match, include)) {
                EXPECT_EQ(Fault(file, match[1]), "");
            }
    }
}
