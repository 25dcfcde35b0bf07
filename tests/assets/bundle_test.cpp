/*
 * Builds small archives in memory and reads them back through Bundle, to see what a sound one
 * answers, when a mapped file is let go and how damage is met. Damage comes in two grades: a
 * broken structure or a forbidden name gives no bundle at all, while an entry with a wrong size or
 * content only reads as absent and leaves its neighbours readable. The last test goes through
 * LoadedBundles, whose content is shared by the whole process, so it empties it at the end.
 */
#include "engine/assets/bundle.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/assets/loaded_bundles.h"
#include "engine/draw/picture/atlas.h"
#include "engine/files/files.h"
#include "engine/files/mapped_file.h"
#include "tests/support/test_folder.h"
#include "tools/pack/archive.h"

namespace {

// Replaces every occurrence, so that the lie stands in both places where an archive keeps it.
std::string Replaced(std::string bytes, const std::string& from, const std::string& to) {
    // Another length would shift all bytes behind it, and the archive would be damaged in more
    // than the one field.
    EXPECT_EQ(from.size(), to.size());
    size_t count = 0;
    for (size_t at = 0; (at = bytes.find(from, at)) != bytes.npos; at += to.size(), ++count)
        bytes.replace(at, from.size(), to);
    // Finding nothing would leave the archive whole, and the caller would test a good one by
    // mistake.
    EXPECT_GT(count, 0u);
    return bytes;
}

// Lowest byte first, as the archive keeps its sizes: 300'001 is 0x000493E1 and becomes E1 93 04
// 00.
std::string Little(uint32_t number) {
    std::string bytes;
    for (int i = 0; i < 4; ++i) bytes += char(number >> (8 * i));
    return bytes;
}

// Replaced searches for this length as four bytes, so it must be a number that stands nowhere else
// in the archive.
const std::string TEXT(300'001, 'a');
const BundleEntries ENTRIES = {{"texts/c_pets", TEXT}, {"templates/Popup.xml", "<Object name=\"Box\"/>"}};

}  // namespace

TEST(Bundle, AnswersWhatItHoldsByPartAndName) {
    BundleRef bundle = Bundle::Read(WriteArchive(ENTRIES));
    ASSERT_TRUE(bundle);
    EXPECT_EQ(bundle->ReadText("c_pets"), TEXT);
    EXPECT_THAT(bundle->Names(BundlePart::Template), testing::ElementsAre("Popup"));
    ASSERT_TRUE(bundle->ReadTemplate("Popup"));
    EXPECT_EQ(bundle->ReadTemplate("Popup")->Root().tag, "Object");
    // The name exists, but as a template; each part has names of its own, and "c_pet" below shows
    // that a beginning of a name is not enough.
    EXPECT_FALSE(bundle->ReadScene("Popup"));
    EXPECT_FALSE(bundle->ReadText("c_pet"));
}

TEST(Bundle, GivesItsArchiveBackOnceAllIsRead) {
    const TestFolder folder;
    const std::string path = folder.path / "popups";
    ASSERT_TRUE(WriteWholeFile(
        path, WriteArchive({{"templates/A.xml", "<Object/>"}, {"templates/B.xml", "<Object/>"}})));
    const std::shared_ptr<const MappedFile> file = MappedFile::Open(path);
    const BundleRef bundle = Bundle::Read(file);
    const TemplateRef first = bundle->ReadTemplate("A");
    // Asking for a name that is not there does not count as reading, so the file stays held for B.
    EXPECT_FALSE(bundle->ReadTemplate("C"));
    EXPECT_GT(file.use_count(), 1) << "B may still be asked for";
    EXPECT_TRUE(bundle->ReadTemplate("B"));
    // The count is that of the test's own pointer: with A and B both read, the bundle has dropped
    // its share.
    EXPECT_EQ(file.use_count(), 1);
    // The file is gone from the bundle by now, so this must be the template that was kept from the
    // first reading.
    EXPECT_EQ(bundle->ReadTemplate("A"), first);
}

TEST(Bundle, RefusesArchivesThatAreDamagedOrHostile) {
    const std::string good = WriteArchive(ENTRIES);
    const struct {
        const char* what;
        std::string bytes;
    } cases[] = {
        {"empty", ""},
        {"no archive", std::string(5000, 'x')},
        {"cut at the end", good.substr(0, good.size() - 1)},
        {"cut in the middle", good.substr(0, good.size() / 2)},
        {"cut at the start", good.substr(40)},
        {"a name that climbs", WriteArchive({{"../outside", "x"}})},
        {"a name that climbs from a folder", WriteArchive({{"texts/../../outside", "x"}})},
        {"an absolute name", WriteArchive({{"/etc/passwd", "x"}})},
        {"a name of the other system", WriteArchive({{"texts/..\\outside", "x"}})},
        {"a size beyond all measure", Replaced(good, Little(uint32_t(TEXT.size())), Little(4'000'000'000u))},
    };
    for (const auto& [what, bytes] : cases) {
        // Made anew for each case, so that a reason left by the one before cannot pass for this
        // one's.
        std::string error;
        EXPECT_FALSE(Bundle::Read(bytes, &error)) << what;
        EXPECT_NE(error, "") << what;
    }
    EXPECT_FALSE(Bundle::Open("no such file"));
}

// Such a bundle opens, since its list is in order; the damaged entry reads as absent.
TEST(Bundle, EntriesThatLieAboutThemselvesAreAbsent) {
    // The true size is 300'001; the lies are one less, one more and far more. The last is still
    // small enough for the archive to open, unlike the 4'000'000'000 of the test above.
    const std::string good = WriteArchive(ENTRIES), size = Little(uint32_t(TEXT.size()));
    const std::string stored = WriteArchive({{"textures/a.webp", TEXT}});
    for (const std::string& bytes :
         {Replaced(good, size, Little(300'000)), Replaced(good, size, Little(300'002)),
          Replaced(good, size, Little(100'000'000))}) {
        BundleRef bundle = Bundle::Read(bytes);
        ASSERT_TRUE(bundle);
        EXPECT_FALSE(bundle->ReadText("c_pets"));
        EXPECT_TRUE(bundle->ReadTemplate("Popup"));
    }
    // Here the size stays right and only the content differs. The search works because the text of
    // a texture entry stands unpacked in the archive; otherwise Replaced would find nothing and
    // fail.
    BundleRef flipped =
        Bundle::Read(Replaced(stored, "aaaaaaaaaaaaaaaaaaaaaaaaaaaaaa", "aaaaaaaaaaaaaaabaaaaaaaaaaaaaa"));
    ASSERT_TRUE(flipped);
    EXPECT_FALSE(flipped->ReadTexture("a"));
}

TEST(Bundle, ADamagedPageLeavesTheOthersOfItsAtlas) {
    // A sprite without a page lies on page 0, which is the one that holds no picture.
    const std::string sheet = R"({"sprites": [{"name": "lost", "width": 1, "height": 1},
                                              {"name": "kept", "width": 1, "height": 1, "page": 1}]})";
    const BundleRef bundle =
        Bundle::Read(WriteArchive({{"atlases/Two.json", sheet},
                                   {"pages/Two.0.webp", "no picture"},
                                   {"pages/Two.1.webp", Image{1, 1, {9, 9, 9, 255}}.Write()}}));
    ASSERT_TRUE(bundle);
    const AtlasRef atlas = bundle->ReadAtlas("Two");
    ASSERT_TRUE(atlas && atlas->Has("lost") && atlas->Has("kept"));
    // The sprite itself stays known, so layouts that name it still find something to draw with.
    EXPECT_EQ(atlas->Find("lost")->texture, Texture::Nothing());
    EXPECT_EQ(atlas->Find("kept")->texture->Name(), "Two.1");
}

TEST(LoadedBundles, FindInAllBundlesAndShareWhatIsHeld) {
    LoadedBundles::Add("ui/popup", Bundle::Read(WriteArchive(ENTRIES)));
    LoadedBundles::Add("ui/shop",
                       Bundle::Read(WriteArchive({{"templates/Shop.xml", "<Use layout=\"Popup\"/>"}})));
    TemplateRef popup = LoadedBundles::FindTemplate("Popup");
    ASSERT_TRUE(popup);
    // As long as popup is held, a second search gives the same object instead of reading it again.
    EXPECT_EQ(LoadedBundles::FindTemplate("Popup"), popup);
    EXPECT_THAT(LoadedBundles::FindTemplate("Shop")->Faults(), testing::IsEmpty())
        << "one layout finds the other";
    LoadedBundles::Remove("ui/popup");
    EXPECT_FALSE(LoadedBundles::FindTemplate("Popup"));
    EXPECT_EQ(popup->Name(), "Popup") << "still held";
    LoadedBundles::Clear();
}
