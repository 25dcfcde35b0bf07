/*
 * Paints small JSON descriptions and compares sizes, single pixels and fault texts with what they
 * must give. Paint wraps one description as the sprite "a" and At turns one pixel into text, so
 * that a table row can hold its own expectation. Later tests write SVG drawings into a temporary
 * folder, cut a card out of a drawing and pack painted pictures into atlas pages. STYLES supplies
 * the colours, shapes and parts that descriptions refer to by name.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/files/files.h"
#include "tests/support/test_folder.h"
#include "tools/pack/art/atlas.h"
#include "tools/pack/art/card.h"
#include "tools/pack/art/painter.h"
#include "tools/pack/fault.h"

namespace {

// In a part, $colour stands for the part's own key "colour", which a sprite may override: {"like":
// "tile"} is painted in sea, 0000FF, and with "colour": "00FF00" it turns green.
constexpr char STYLES[] = R"({
  "colours": {"sea": "0000FF"},
  "shapes": {"wedge": "M 0 0 L 100 0 L 0 100 Z"},
  "parts": {"tile": {"size": [10, 10], "colour": "sea", "layers": [{"draw": "box", "fill": "$colour"}]}}
})";

// The description goes in as it is, so it must be complete JSON: an object, or a string with its
// quotes. The new sprite is the only one, hence the first picture.
ArtPicture Paint(const std::string& description) {
    return PaintArt("{\"sprites\": {\"a\": " + description + "}}", "a.json", {STYLES, {}}).pictures.at(0);
}

// Straight colour of a pixel as RRGGBBAA.
std::string At(const ArtPicture& picture, int x, int y) {
    const Image image = picture.canvas.Finish();
    const uint8_t* pixel = image.At(x, y);
    // Eight hex digits and the closing zero.
    char text[9];
    std::snprintf(text, sizeof text, "%02X%02X%02X%02X", pixel[0], pixel[1], pixel[2], pixel[3]);
    return text;
}

}  // namespace

TEST(Art, PaintsWhatTheDescriptionSays) {
    // Coordinates are pixels of the finished canvas. "sea/50" is half opaque: 50 percent of 255
    // rounds to 128, hex 80. The wedge fills the upper left half, so (1, 1) is painted and (8, 8)
    // is not; mirrored, its corner lies at the upper right and covers (8, 1). With "clip" the red
    // layer shows only where the layer before it, 5 wide, has painted. "outside": 2 adds a margin
    // on each side, so column 1 is empty and column 11 is the last of the fill.
    const struct {
        const char* description;
        int x, y;
        const char* colour;
    } cases[] = {
        {R"({"size": [10, 10], "fill": "FF0000"})", 5, 5, "FF0000FF"},
        {R"({"size": [10, 10], "fill": "sea/50"})", 5, 5, "0000FF80"},
        {R"({"like": "tile"})", 5, 5, "0000FFFF"},
        {R"({"like": "tile", "colour": "00FF00"})", 5, 5, "00FF00FF"},
        {R"({"size": [10, 10], "draw": "circle"})", 0, 0, "00000000"},
        {R"({"size": [10, 10], "draw": "wedge"})", 1, 1, "FFFFFFFF"},
        {R"({"size": [10, 10], "draw": "wedge"})", 8, 8, "00000000"},
        {R"({"size": [10, 10], "draw": "wedge", "mirror": true})", 8, 1, "FFFFFFFF"},
        {R"({"size": [10, 10], "fill": "FF0000", "line": "00FF00", "width": 2})", 0, 5, "00FF00FF"},
        {R"({"size": [10, 10], "fill": "FF0000", "line": "00FF00", "width": 2})", 5, 5, "FF0000FF"},
        {R"({"size": [10, 10], "layers": [{"at": [0, 0, 5, 10]}, {"fill": "FF0000", "clip": true}]})", 2, 5,
         "FF0000FF"},
        {R"({"size": [10, 10], "layers": [{"at": [0, 0, 5, 10]}, {"fill": "FF0000", "clip": true}]})", 7, 5,
         "00000000"},
        {R"({"size": [10, 10], "outside": 2, "fill": "FF0000"})", 1, 5, "00000000"},
        {R"({"size": [10, 10], "outside": 2, "fill": "FF0000"})", 11, 5, "FF0000FF"},
    };
    for (const auto& [description, x, y, colour] : cases)
        EXPECT_EQ(At(Paint(description), x, y), colour) << description;
}

TEST(Art, EmojiAreFittedAndCombined) {
    const ArtPicture fox = Paint("\"🦊\"");
    EXPECT_THAT(fox.canvas.Height(), testing::AllOf(testing::Ge(126), testing::Le(128)));
    EXPECT_EQ(Paint(R"({"draw": "🦊", "size": [40, 30]})").canvas.Width(), 40);
    // A side of 0 is worked out from the other one and the shape of the drawing.
    EXPECT_EQ(Paint(R"({"draw": "🦊", "size": [40, 0]})").canvas.Height(), 37);
    EXPECT_GT(Paint("\"🐻‍❄️\"").canvas.Height(), 100) << "one picture of three characters";
}

TEST(Art, CardsAreCutFromOnePieceOfPaper) {
    // A blue arch with a narrow notch below, a small hole, a large one and a speck far from it.
    const ArtDrawing arch(
        R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 120 120"><path fill="#0000FF"
        fill-rule="evenodd" d="M10 10H100V100H56V80H54V100H10Z M20 20H23V23H20Z M40 30H80V60H40Z"/>
        <rect x="114" y="114" width="4" height="4"/></svg>)");
    // The outline is 4 percent of the arch's 90 units, 3.6 on each side. That closes the notch, 2
    // wide, and the hole of 3 by 3 from both sides, while the hole of 40 by 30 stays open in its
    // middle.
    const ArtCanvas card = CutOut(arch, 4, {}, 200, 200);
    EXPECT_NEAR(card.Height(), 199, 1);
    EXPECT_LT(card.Width(), 200) << "the edge below makes it higher, the speck is gone";
    // The arch ends at 100 and its outline at 103.6, so y = 104.7 already lies on the darker edge
    // below.
    const struct {
        float x, y;  // in the drawing
        const char* colour;
        const char* what;
    } cases[] = {
        {15, 50, "0000FFFF", "the picture"},      {8, 50, "FFF3D9FF", "the outline"},
        {55, 95, "FFF3D9FF", "the narrow notch"}, {21.5, 21.5, "FFF3D9FF", "the small hole"},
        {60, 45, "00000000", "the large hole"},   {50, 104.7, "C9A674FF", "the edge of the card"},
    };
    // Pixels per unit of the drawing: the card is 90 units and twice 4 percent wide, 97.2 in all.
    // Its left and upper border lie at 10 - 3.6 = 6.4, which is taken off each point below.
    const float scale = float(card.Width()) / (90 * 1.08f);
    ArtPicture picture;
    picture.canvas = card;
    for (const auto& [x, y, colour, what] : cases)
        EXPECT_EQ(At(picture, int((x - 6.4f) * scale), int((y - 6.4f) * scale)), colour) << what;
}

TEST(Art, DrawingsArePaintedAtTheSizeThatIsNeeded) {
    const TestFolder folder;
    const auto dot = folder.path / "dot.svg";
    WriteWholeFile(dot.string(), R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 4 2">)"
                                 R"(<rect width="2" height="2" fill="#FF0000"/></svg>)");
    const ArtShelf shelf{STYLES, folder.path};
    const ArtFile art =
        PaintArt(R"({"scale": 4, "sprites": {"a": "svg:dot", "b": {"draw": "svg:dot", "size": [2, 2]}}})",
                 "a.json", shelf);
    // The drawing is 4 by 2 units and the scale is 4, which makes 16 by 8 pixels. Its red square
    // takes the left half, columns 0 to 7.
    EXPECT_EQ(art.pictures[0].canvas.Width(), 16);
    EXPECT_EQ(art.pictures[0].canvas.Height(), 8);
    EXPECT_EQ(At(art.pictures[0], 7, 4), "FF0000FF");
    EXPECT_EQ(At(art.pictures[0], 8, 4), "00000000") << "no blurred edge";
    // Two by two units make 8 by 8 pixels. The drawing is twice as wide as high, so it fills 8 by
    // 4 of them, centred: rows 2 to 5, with rows 0 and 1 left empty.
    EXPECT_EQ(At(art.pictures[1], 3, 1), "00000000") << "never stretched";
    EXPECT_EQ(At(art.pictures[1], 3, 2), "FF0000FF");
    EXPECT_EQ(DrawingsIn(R"({"draw": "svg:dot"})", shelf), std::vector{dot});
}

TEST(Art, AHeadGetsItsBody) {
    const TestFolder folder;
    auto write = [&](const char* name, const std::string& text) {
        WriteWholeFile((folder.path / name).string(), text);
    };
    const std::string svg = R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 20 20">)";
    write("svg/body.svg", svg + R"(<rect y="10" width="20" height="10" fill="#$coat"/><g>$head</g></svg>)");
    write("svg/head.svg", svg + R"(<rect width="20" height="10" fill="#$eyes"/></svg>)");
    // The part's "eyes" falls back to "$coat", and "with" hands the values on to the placeholders
    // in body.svg, where $head takes in the second drawing. The head covers the upper ten rows and
    // the body the lower ten.
    write("stage/Creatures.json", R"({"parts": {"standing": {"eyes": "$coat", "layers": [{"draw": "svg:body",
        "with": {"head": "svg:head", "coat": "$coat", "eyes": "$eyes"}}]}},
        "sprites": {"1": {"like": "standing", "coat": "FF0000"},
        "2": {"like": "standing", "coat": "FF0000", "eyes": "0000FF"}, "3": {"like": "standing", "coat": "$coat"}}})");
    // The shelf is given the svg folder alone; the creatures are found in the stage folder beside
    // it.
    const ArtShelf shelf{STYLES, folder.path / "svg"};
    auto paint = [&](const std::string& number) {
        const std::string text = R"({"size": [20, 20], "sprites": {"a": "creature:)" + number + "\"}}";
        return PaintArt(text, "a.json", shelf).pictures[0];
    };
    EXPECT_EQ(At(paint("1"), 5, 5), "FF0000FF") << "what is not said is like the rest";
    EXPECT_EQ(At(paint("2"), 5, 5), "0000FFFF");
    EXPECT_EQ(At(paint("2"), 5, 15), "FF0000FF");
    EXPECT_THROW(paint("3"), ContentFault) << "a colour that is like itself";
    // There is no creature 4 in the file.
    EXPECT_THROW(paint("4"), ContentFault);
    EXPECT_THAT(DrawingsIn(R"("creature:1")", shelf),
                testing::IsSupersetOf({folder.path / "stage/Creatures.json", folder.path / "svg/body.svg"}))
        << "what is painted again when it changes";
}

TEST(Art, FaultsNameFileLineAndReason) {
    // Some limits count both sides: an inset or border of 5 takes 10 from a picture of 9. A size
    // of 0 can be worked out only from a drawing, which the third row lacks. The sprite under test
    // is itself "a", so naming "a" inside it leads back to itself.
    const struct {
        const char* description;
        const char* reason;
    } cases[] = {
        {R"({"size": [9, 9], "fil": "FF0000"})", "no \"fil\""},
        {R"({"size": [9, 9], "fill": "GG0000"})", "no colour"},
        {R"({"size": [0, 9]})", "needs one drawing"},
        {R"({"size": [9, 9], "inset": 5})", "without room"},
        {R"({"draw": "box"})", "size is missing"},
        {R"({"size": [9, 9], "draw": "nothing"})", "no picture for"},
        {R"("🦊🦊")", "no picture for"},
        {R"({"like": "tiles"})", "no part \"tiles\""},
        {R"({"like": "tile", "color": "sea"})", "nothing uses \"color\""},
        {R"({"like": "a"})", "in a circle"},
        {R"({"size": [9, 9], "layers": ["a"]})", "in a circle"},
        {R"({"size": [9, 9], "border": 5})", "wider than the picture"},
    };
    for (const auto& [description, reason] : cases) {
        try {
            PaintArt("{\"sprites\": {\n\"a\": " + std::string(description) + "}}", "a.json", {STYLES, {}});
            ADD_FAILURE() << description;
        } catch (const ContentFault& fault) {
            EXPECT_THAT(fault.what(), testing::StartsWith("a.json:2: \"a\": "));
            EXPECT_THAT(fault.what(), testing::HasSubstr(reason));
        }
    }
    // Text that breaks off must end in the same kind of fault, not in one of the JSON reader.
    EXPECT_THROW(PaintArt("{\"sprites\": ", "a.json", {STYLES, {}}), ContentFault);
}

TEST(Art, AtlasesKeepPicturesApartAndWhole) {
    std::string sprites;
    for (int i = 0; i < 40; ++i) {
        // Sprites are 5 to 44 wide and 5 to 54 high: number 7 is 5 + 49 % 40 = 14 by 5 + 77 % 50 =
        // 32. No width comes twice among the 40, which matters because equal pictures share one
        // place and would fail the check for shared pixels.
        const std::string size = std::to_string(5 + i * 7 % 40) + ", " + std::to_string(5 + i * 11 % 50);
        sprites += (i ? ", \"" : "\"") + std::to_string(i) + "\": {\"size\": [" + size + "], \"border\": 2}";
    }
    const ArtFile art = PaintArt("{\"scale\": 2, \"sprites\": {" + sprites + "}}", "a.json", {STYLES, {}});
    const PackedAtlas atlas = PackAtlas(art);
    EXPECT_EQ(atlas.sheet.scale, 2);
    ASSERT_EQ(atlas.sheet.sprites.size(), 40u);
    std::vector<std::vector<int>> owners;
    // One counter for each pixel of each page; a pixel has four bytes.
    for (const Image& page : atlas.pages) owners.emplace_back(page.pixels.size() / 4);
    for (size_t i = 0; i < 40; ++i) {
        const AtlasSprite& sprite = atlas.sheet.sprites[i];
        EXPECT_EQ(sprite.name, std::to_string(i));
        EXPECT_EQ(sprite.width, art.pictures[i].canvas.Width());
        // The border of 2 at scale 2.
        EXPECT_EQ(sprite.left, 4);
        const Image& page = atlas.pages[size_t(sprite.page)];
        for (int y = sprite.y; y < sprite.y + sprite.height; ++y)
            for (int x = sprite.x; x < sprite.x + sprite.width; ++x) {
                ASSERT_EQ(owners[size_t(sprite.page)][size_t(y) * page.width + x]++, 0)
                    << "two sprites share a pixel";
                // These pictures are full opaque boxes, so a clear pixel would mean that a sprite
                // was cut off or put down in the wrong place.
                ASSERT_EQ(page.At(x, y)[3], 255);
            }
    }
    // Packing the same pictures again must give the same bytes.
    EXPECT_EQ(PackAtlas(art).pages[0].Write(), atlas.pages[0].Write());

    const ArtFile low = PaintArt(
        R"({"scale": 2, "sprites": {"ticket": {"size": [20, 20], "outside": 3, "layers": [
            {"at": [2, 6, 16, 12], "fill": "000000/40"}, {"at": [2, 6, 16, 8], "fill": "FF0000"}]}}})",
        "a.json", {STYLES, {}});
    // The red ends at 6 + 8 = 14 of 20 units, which leaves 6, or 12 pixels at scale 2. Counting
    // the faint layer down to 18 would give 4, and counting the margin outside would give 18.
    EXPECT_EQ(PackAtlas(low).sheet.sprites[0].below, 12) << "its shadow is no ground to stand on";

    const ArtFile twins = PaintArt(
        R"({"size": [9, 9], "sprites": {"a": "circle", "b": "circle", "c": "box"}})", "a.json", {STYLES, {}});
    const std::vector<AtlasSprite> places = PackAtlas(twins).sheet.sprites;
    // Equal pictures are stored once and both names point to the same place.
    EXPECT_EQ(std::pair(places[0].x, places[0].y), std::pair(places[1].x, places[1].y));
    EXPECT_NE(std::pair(places[0].x, places[0].y), std::pair(places[2].x, places[2].y));
}
