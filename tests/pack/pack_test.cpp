/*
 * Packs a small content folder into bundles and checks the output, the repeated run and the faults
 * for broken content. The fixture writes a complete set of sources without faults; Pack turns
 * root_/content into root_/out, and Open, Manifest and HashOf read the result back. Since out
 * stays between two calls of Pack, a test can change one source and see what is made anew. The
 * fault tests spoil one file at a time, look for the expected message and put the content back
 * before the next case.
 */
#include "tools/pack/pack.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/files/name_key.h"
#include "data/tables/static_tables.h"
#include "engine/assets/bundle.h"
#include "engine/assets/manifest.h"
#include "engine/files/ciphers.h"
#include "engine/files/files.h"
#include "engine/record/json.h"
#include "tests/support/test_folder.h"

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// A small world of its own in a folder that goes away again.
class Packing : public testing::Test {
protected:
    Packing() {
        Write("art/Shapes.json", R"({"sprites": {"box": {"size": [8, 8]}}})");
        Write("art/Hills.json", R"({"textures": {"near": {"size": [8, 8]}, "far": {"size": [4, 4]}}})");
        Write("layouts/Cell.xml", "<Object name=\"Cell\"/>");
        Write("layouts/List.xml", "<CellGrid name=\"List\"/>");
        Write("layouts/pets/Fox.xml", "<Use layout=\"Cell\"/>");
        Write("layouts/pets/Wolf.xml", "<Use layout=\"Cell\"/>");
        Write("layouts/pets/Owl.xml", "<Use layout=\"Cell\"/>");
        Write("scenes/Town.xml", R"(<Scene><Use layout="Fox"/><Use layout="List" cell="Wolf"/></Scene>)");
        Write("tables/c_pets.json", R"({"name": "여우"})");
        Write("texts/moves.json", "{}");
        Write("bundles/ui.json",
              R"({"ui/common": ["layouts/*.xml", "art/Shapes.json"], "hills": ["art/Hills.json"]})");
        Write("bundles/world.json", R"({"pets/{}": ["layouts/pets/{}.xml"], "scene/town": ["scenes/Town.xml"],
                                        "db": ["tables/*.json", "texts/*"]})");
        Write("packaged.json", R"({"bundles": ["pets/fox", "db"], "older": ["db"]})");
    }

    void Write(const std::string& file, const std::string& text) {
        ASSERT_TRUE(WriteWholeFile((root_ / "content" / file).string(), text));
    }
    PackResult Pack() { return PackContent(root_ / "content", root_ / "out"); }
    // With those that end the packing at once.
    std::vector<std::string> Faults() {
        // A fault may be listed in the result or end the packing as an exception; both come back
        // as a list, so a case need not know which it is.
        try {
            return Pack().faults;
        } catch (const std::exception& fault) {
            return {fault.what()};
        }
    }
    BundleRef Open(const std::string& file) { return Bundle::Open((root_ / "out" / file).string()); }
    BundleManifest Manifest(const std::string& file) {
        BundleManifest manifest;
        // EXPECT and not ASSERT, because ASSERT may stand only in functions that return nothing. A
        // file that cannot be read becomes empty text and is left for ReadJson to judge.
        EXPECT_TRUE(ReadJson(ReadWholeFile((root_ / "out" / file).string()).value_or(""), manifest));
        return manifest;
    }
    std::string HashOf(const std::string& file) {
        // The manifest keeps the first 32 characters of the digest, so the same cut is made here.
        return Sha256(ReadWholeFile((root_ / "out" / file).string()).value_or("")).substr(0, 32);
    }

    // Must stay above root_, which refers to its path: members are set up in the order in which
    // they are declared.
    const TestFolder folder_;
    const fs::path& root_ = folder_.path;
};

}  // namespace

TEST_F(Packing, MakesBundlesManifestAndPackagedCopies) {
    EXPECT_THAT(Pack().faults, IsEmpty());
    EXPECT_TRUE(Open("server/Android/ui/common")->ReadAtlas("Shapes"));
    EXPECT_THAT(Open("server/Android/hills")->Names(BundlePart::Texture), ElementsAre("far", "near"));
    EXPECT_TRUE(Open("server/Android/pets/fox")->ReadTemplate("Fox"))
        << "bundles are lower case, assets as written";
    // Texts are stored as they are, unlike the tables below.
    EXPECT_EQ(Open("server/Android/db")->ReadText("moves"), "{}");

    const std::string table = Open("server/Android/db")->ReadText("c_pets").value_or("");
    // A table is encrypted and then written as Base64. Its key comes from its own name through
    // NameKey and serves as both key arguments, so a table stored under another name could not be
    // read.
    AesKey key{};
    const std::string keyText = NameKey("c_pets");
    std::copy(keyText.begin(), keyText.end(), key.begin());
    EXPECT_EQ(AesDecrypt(FromBase64(table).value_or(""), key, key), R"({"name": "여우"})");

    // The server's manifest bears the name of the folder it lies in; the packaged copies have no
    // folder for the platform.
    const BundleManifest manifest = Manifest("server/Android/Android"),
                         packaged = Manifest("packaged/Android");
    for (const auto& [name, bundle] : manifest.bundles)
        EXPECT_EQ(bundle.hash, HashOf("server/Android/" + name));
    // The scene names Fox and List itself, Wolf comes in through the attribute cell, and Cell lies
    // in ui/common with List. Owl and the hills are not used and must not appear.
    EXPECT_THAT(manifest.bundles.Get("scene/town")->needs, ElementsAre("ui/common", "pets/fox", "pets/wolf"))
        << "also what a list makes its cells of";
    ASSERT_EQ(packaged.bundles.size(), 3u) << "two, and the one that the fox needs";
    for (const auto& [name, bundle] : packaged.bundles) {
        EXPECT_EQ(bundle.hash, HashOf("packaged/" + name));
        // Both sides are true or false: copies have the hash of the server's bundle, except db,
        // which "older" in packaged.json makes different on purpose.
        EXPECT_EQ(bundle.hash == manifest.bundles.Get(name)->hash, name != "db") << name;
        EXPECT_TRUE(Open("packaged/" + name));
    }
}

TEST_F(Packing, PacksOnlyWhatChanged) {
    // Nothing is there yet, so each of the seven bundles is made.
    EXPECT_EQ(Pack().packed, 7);
    const BundleManifest before = Manifest("server/Android/Android");
    const std::string version = ReadWholeFile(root_ / "out/server/Android/version.txt").value_or("");
    EXPECT_EQ(Pack().packed, 0);
    Write("layouts/pets/Owl.xml", "<Use layout=\"Cell\" name=\"Owl\"/>");
    EXPECT_EQ(Pack().packed, 1);
    const BundleManifest after = Manifest("server/Android/Android");
    // Only the hash of pets/owl may differ from the one before.
    for (const auto& [name, bundle] : after.bundles)
        EXPECT_EQ(bundle.hash == before.bundles.Get(name)->hash, name != "pets/owl") << name;
    fs::remove(root_ / "content/layouts/pets/Owl.xml");
    // Taking a source away packs nothing, yet the bundle made from it must disappear from the
    // output.
    EXPECT_EQ(Pack().packed, 0);
    EXPECT_FALSE(fs::exists(root_ / "out/server/Android/pets/owl"));
    // The same text as above, so that the full run at the end has the sources that after was made
    // from. No packing happens before the next line, which therefore reads the version written
    // without the owl.
    Write("layouts/pets/Owl.xml", "<Use layout=\"Cell\" name=\"Owl\"/>");
    EXPECT_NE(ReadWholeFile(root_ / "out/server/Android/version.txt"), version);

    // With the output gone there is nothing to compare with and all seven are made again.
    fs::remove_all(root_ / "out");
    EXPECT_EQ(Pack().packed, 7);
    EXPECT_EQ(WriteJson(Manifest("server/Android/Android")), WriteJson(after))
        << "the same sources, the same bytes";
}

TEST_F(Packing, RefusesContentThatPointsNowhere) {
    const struct {
        const char* file;
        const char* text;
        const char* fault;
    } cases[] = {
        {"layouts/Cell.xml", "<Object>\n<Nothing/></Object>",
         "layouts/Cell.xml:2: no component named Nothing"},
        {"layouts/Cell.xml", "<Object>\n<Use layout=\"Bear\"/></Object>",
         "layouts/Cell.xml:2: no layout named Bear"},
        {"layouts/List.xml", "<Object>\n<CellGrid cell=\"Bear\"/></Object>",
         "layouts/List.xml:2: no layout named Bear"},
        {"layouts/Cell.xml", "<CellGrid>\n<Object field=\"_View\"/></CellGrid>",
         "layouts/Cell.xml:2: _View needs a ScrollView"},
        {"layouts/farm/Barn.xml", "<Object/>", "layouts/farm/Barn.xml:1: no bundle takes it"},
        {"layouts/Cell.xml", "<Object>\n<Object atlas=\"Shape\"/></Object>",
         "layouts/Cell.xml:2: there is no atlas \"Shape\""},
        {"layouts/Cell.xml", "<Object>\n<Object atlas=\"Shapes\" sprite=\"bax\"/></Object>",
         "layouts/Cell.xml:2: the atlas \"Shapes\" has no sprite \"bax\""},
        {"layouts/Cell.xml", "<Object>\n<Particles rate=\"1e9\"/></Object>",
         "layouts/Cell.xml:2: out of bounds: rate"},
        {"layouts/Cell.xml", "<Object", "layouts/Cell.xml:1"},
        {"scenes/Town.xml",
         "<Scene><Ground mesh=\"Square\"><Floor/></Ground>\n"
         "<Planting plant=\"Cell\" sprites=\"box\" front=\"99\"/></Scene>",
         "scenes/Town.xml:2: nothing finds room here"},
        {"art/Shapes.json", R"({"sprites": {"box": {"size": 8, "fill": "no"}}})",
         "art/Shapes.json:1: \"box\""},
        {"bundles/ui.json", "{\n\"ui\": [\"layouts/Sell.xml\"]}", "bundles/ui.json:2: no source fits"},
        {"bundles/ui.json", "{\n\"UI\": [\"layouts/Cell.xml\"]}",
         "bundles/ui.json:2: UI: names of bundles are lower case"},
        {"bundles/x.json", "{\n\"other\": [\"layouts/Cell.xml\"]}",
         "bundles/x.json:2: layouts/Cell.xml: there is another asset \"Cell\""},
    };
    for (const auto& [file, text, expected] : cases) {
        const fs::path path = root_ / "content" / file;
        // Empty for files that a case adds, such as Barn.xml; those are removed afterwards and not
        // written back.
        const std::optional<std::string> before = ReadWholeFile(path.string());
        Write(file, text);
        // Other faults may stand beside the expected one, as a single slip can break what depends
        // on it. EXPECT lets the loop go on, so the file is put back even after a miss.
        EXPECT_THAT(Faults(), testing::Contains(testing::StartsWith(expected))) << text;
        fs::remove(path);
        if (before) Write(file, *before);
    }
    // Shows that each case has put its file back.
    EXPECT_THAT(Pack().faults, IsEmpty());
}

TEST_F(Packing, TellsEachKindOfSlipWithFileAndLine) {
    Write("bundles/sounds.json", R"({"sounds": ["sounds/*"]})");
    Write("sounds/knock.txt", "wood\n  x");
    Write("layouts/Walker.xml", "<Model moves=\"walk\"/>");
    Write("texts/walk.json",
          R"({"states": [{"name": "idle", "length": 1}], "moves": [{"state": "idle", "move": "Breathe"}]})");
    // Were the added sources faulty themselves, the cases below would prove nothing.
    ASSERT_THAT(Pack().faults, IsEmpty());
    const struct {
        std::string file;
        const char* text;  // null: the file is missing
        const char* fault;
    } cases[] = {
        {"tables/c_guildskill.json", "{\"buyskillpoint\": {\n\"1\": {\"m_nidx\": 1}}}",
         ":2: buyskillpoint 1: the column m_nneeddonepoint is missing"},
        {"tables/c_guildskill.json", "{\"buyskillpoint\": {\n\"1\": {\"m_nidx\": 1, \"m_nidx\": 1}}}",
         ":2: buyskillpoint 1: the column m_nidx stands there twice"},
        {"tables/c_guildskill.json", "{\"buyskillpoint\": {\n\"1\": {},\n\"1\": {}}}",
         ":3: buyskillpoint 1: this row stands there twice"},
        {"tables/c_guildskill.json", "{\"buyskillpoint\": {\n\"1\": {\"m_nneeddonepoint\": -5}}}",
         ":2: buyskillpoint 1: m_nneeddonepoint is below 0"},
        {"tables/c_exptable.json", "{\"exptable\": {\n\"1\": {\"m_nsummonerneedexp\": -5}}}",
         ":2: exptable 1: m_nsummonerneedexp is below 0"},
        {"tables/c_guildskill.json", "{\"buyskillpoint\": {\n\"1\": {\"m_nneeddonepoint\": \"5\"}}}",
         ":2: buyskillpoint.1.m_nneeddonepoint: number expected"},
        {"tables/c_guildquest.json", "{\"weekmission\": {\n\"300001\": {}}}",
         ":2: weekmission 300001: quests of this list have numbers from 400000 on"},
        {"layouts/Cell.xml", "<EffectBase speed=\"fast\"/>", ":1: unreadable value speed=\"fast\""},
        {"layouts/Cell.xml", "<Object>\n<Use layout=\"Walker\" sprite=\"bax\"/></Object>",
         ":2: no atlas has the sprite \"bax\""},
        {"layouts/Cell.xml", "<Object>\n<Looker who=\"foxx\"/></Object>",
         ":2: there is no picture of \"foxx\""},
        {"sounds/knock.txt", "wood attack=1e9\n  x", ":1: attack lies between 0.0001 and 60"},
        {"packaged.json", "{\n\"bundels\": [\"db\"]}", ":2: bundels: there is no such name"},
        {"packaged.json", nullptr, ": nothing says which bundles ship"},
        {"texts/walk.json", "{\n\"states\": 5}", ":2: states: list expected"},
        {"texts/walk.json",
         "{\"states\": [\n{\"name\": \"attack\", \"length\": 1}], \"moves\": [{\"state\": \"attack\"}]}",
         ":2: attack: a blow without an event \"Action\" does nothing"},
        {"art/Shapes.json", "{\n\"scale\": 0, \"sprites\": {\"box\": {\"size\": [8, 8]}}}",
         ":2: scale must lie above 0, up to 8"},
        {"art/Shapes.json", "{\n\"scalle\": 2, \"sprites\": {\"box\": {\"size\": [8, 8]}}}",
         ":2: nothing uses \"scalle\""},
    };
    for (const auto& [file, text, fault] : cases) {
        // The whole folder is set aside, since a case about tables writes far more than its own
        // file. It lies beside content, where the packer does not look.
        fs::copy(root_ / "content", root_ / "good", fs::copy_options::recursive);
        // Some rules follow things through all tables.
        if (file.starts_with("tables/"))
            for (const TableAsset& table : GameTables())
                Write("tables/" + std::string(table.asset) + ".json", "{}");
        // Has to come after the empty tables, which would otherwise overwrite the slip. The cast
        // gives both branches the type void, as fs::remove returns a bool.
        text ? Write(file, text) : void(fs::remove(root_ / "content" / file));
        EXPECT_THAT(Faults(), testing::Contains(testing::StartsWith(file + fault))) << file;
        // The spoilt folder must be gone first, because a folder cannot be renamed onto one that
        // still holds files. The rename also clears "good" for the next copy.
        fs::remove_all(root_ / "content");
        fs::rename(root_ / "good", root_ / "content");
    }
}
