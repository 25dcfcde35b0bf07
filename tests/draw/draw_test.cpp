// Panels, sprites and type, as they reach the eye.
#include <glm/gtc/matrix_transform.hpp>
#include <utility>

#include "engine/draw/draw_list.h"
#include "engine/draw/quality.h"
#include "engine/log.h"
#include "tests/support/picture.h"

namespace {

// Draws rectangles, sprites and text into a window and compares the resulting picture with
// expected colours. A test fills DrawLists, sets them with Place and calls Take for an image that
// AtPixel then reads; no list is handed over, it takes part for as long as it exists. Other tests
// read the driver's counters or the answer of Renderer::Draw, to learn how much work a frame cost.
// SQUARE is the shape most often used, 100 pixels wide around the origin.
constexpr Rect SQUARE{{-50, -50}, {50, 50}};

// The scale applies to the shape before the shift, so the shift itself is not scaled. Place({50,
// 0}) puts SQUARE at 0 to 100 across; a scale of 4 around {0, 0} stretches it from -200 to 200.
Mat4 Place(Vec2 pixels, float scale = 1) {
    return glm::scale(glm::translate(Mat4(1), Vec3(pixels * Screen::UNITS_PER_PIXEL, 0)),
                      Vec3(Screen::UNITS_PER_PIXEL * scale));
}

// One sprite with an edge of 8 pixels: red corners, green edges, blue inside.
AtlasRef FourColours() {
    Image image{64, 64, std::vector<uint8_t>(64 * 64 * 4)};
    for (int y = 0; y < 32; ++y)
        for (int x = 0; x < 32; ++x) {
            // Steps of eight pixels: 0 and 3 are the edges, as both leave 0 when divided by 3. At
            // x 26, y 10 the steps are 3 and 1, one side alone, so channel 1 and a green pixel.
            const bool sideX = x / 8 % 3 == 0, sideY = y / 8 % 3 == 0;
            uint8_t* pixel = &image.pixels[size_t(4 * ((y + 16) * 64 + x + 16))];
            pixel[sideX && sideY ? 0 : sideX || sideY ? 1 : 2] = 255;
            pixel[3] = 255;
        }
    return Atlas::Make("Four", {Texture::Make(image)}, {1, {{"frame", 16, 16, 32, 32, 8, 8, 8, 8}}});
}

// Counts the warnings of the whole log while work runs, whoever writes them. The listener refers
// to the local count, so it has to be taken off before the function returns.
int CountWarnings(const std::function<void()>& work) {
    int count = 0;
    const int listener = Log::Listen([&](const LogLine& line) { count += line.level == LogLevel::Warning; });
    work();
    Log::StopListening(listener);
    return count;
}

}  // namespace

class Panels : public Picture {};

TEST_F(Panels, LieInOrderOfDepthAndAreClippedFadedAndHidden) {
    DrawList below, above, clipped, faded, hidden, soft;
    above.AddRect(SQUARE, RED);
    above.SetMatrix(Place({0, 0}));
    above.SetDepth(2);
    below.AddRect(SQUARE, GREEN);
    below.SetMatrix(Place({50, 0}));
    clipped.AddRect(SQUARE, BLUE);
    clipped.SetMatrix(Place({0, 200}));
    // The clip is given in units of the picture and therefore contains the list's own shift of
    // 200. The square spans 150 to 250 in height and the clip keeps 200 to 250: 225 is blue, 175
    // empty.
    clipped.SetClip(Rect{Vec2(-50, 200) * Screen::UNITS_PER_PIXEL, Vec2(50, 250) * Screen::UNITS_PER_PIXEL});
    faded.AddRect(SQUARE, WHITE);
    faded.SetMatrix(Place({0, -200}));
    faded.SetAlpha(0.5f);
    hidden.AddRect(SQUARE, WHITE);
    hidden.SetMatrix(Place({-200, 0}));
    hidden.SetShown(false);
    soft.AddRect(SQUARE, WHITE);
    soft.SetMatrix(Place({200, 0}));
    const Rect edges{Vec2(150, -50) * Screen::UNITS_PER_PIXEL, Vec2(250, 50) * Screen::UNITS_PER_PIXEL};
    // The second of the four widths belongs to the lower edge. The list rises from nothing at -50
    // to full at -30: at -40 that is 10 / 20 = 0.5, -29 is past the slope, and 49 is white because
    // the upper edge has none.
    soft.SetFade({edges, Vec4(0, 20, 0, 0) * Screen::UNITS_PER_PIXEL});

    const Image image = Take();
    EXPECT_COLOR(AtPixel(image, {25, 0}), RED);
    EXPECT_COLOR(AtPixel(image, {75, 0}), GREEN);
    EXPECT_COLOR(AtPixel(image, {0, 225}), BLUE);
    EXPECT_COLOR(AtPixel(image, {0, 175}), BLACK);
    EXPECT_COLOR(AtPixel(image, {0, -200}), (Color{0.5f, 0.5f, 0.5f}));
    EXPECT_COLOR(AtPixel(image, {-200, 0}), BLACK);
    EXPECT_COLOR(AtPixel(image, {200, -29}), WHITE);
    EXPECT_NEAR(AtPixel(image, {200, -40}).r, 0.5f, 0.05f);
    EXPECT_COLOR(AtPixel(image, {200, 49}), WHITE);

    below.SetDepth(3);
    EXPECT_COLOR(AtPixel(Take(), {25, 0}), GREEN);
}

// It colours what lies below while that is painted, and looks as if it lay over it.
TEST_F(Panels, AVeilLooksLikeASheetOverAllThatLiesBelow) {
    // The list's alpha multiplies the colour's: 0.4 * 0.8 = 0.32. Over the black background both
    // ways must therefore give about 0.29, 0.10, 0.03.
    constexpr Color SHEET{0.9f, 0.3f, 0.1f, 0.4f};
    DrawList ground, glass, sheet, above;
    ground.AddRect(SQUARE, GREEN);
    ground.SetMatrix(Place({0, 0}, 4));
    glass.AddRect(SQUARE, {0, 0, 1, 0.5f});
    glass.SetMatrix(Place({0, 0}));
    above.AddRect(SQUARE, RED);
    above.SetMatrix(Place({100, 0}));
    ground.SetDepth(1), glass.SetDepth(2), sheet.SetDepth(3), above.SetDepth(4);
    sheet.SetMatrix(Place({0, 0}, 20));
    sheet.SetAlpha(0.8f);

    sheet.AddRect(SQUARE, SHEET);
    const Image wanted = Take();
    sheet.Clear();
    sheet.AddVeil(SHEET);
    const Image seen = Take();
    // Glass on the ground, the ground alone, the red square above the sheet, which must not be
    // tinted, and the bare background.
    for (const Vec2 place : {Vec2(0, 0), Vec2(0, 80), Vec2(100, 0), Vec2(500, 300)})
        EXPECT_COLOR(AtPixel(seen, place), AtPixel(wanted, place)) << place.x;
}

TEST_F(Panels, NineSlicesKeepTheirEdgesAndCanBeShownInPart) {
    const AtlasRef atlas = FourColours();
    const SpriteArt& frame = *atlas->Find("frame");
    DrawList list;
    list.SetMatrix(Place({0, 0}));
    list.AddSliced(frame, {{-100, -100}, {100, 100}}, WHITE, {{0, 0}, {0.75f, 1}});
    const Image image = Take();
    EXPECT_COLOR(AtPixel(image, {-97, 97}), RED);
    EXPECT_COLOR(AtPixel(image, {0, 97}), GREEN);
    EXPECT_COLOR(AtPixel(image, {-97, -30}), GREEN);
    // This place tells slicing from stretching. If 32 pixels were stretched to 200, an edge of 8
    // would grow to 50 and be green here, 20 pixels from the bottom; an edge that stays 8 wide
    // leaves it blue.
    EXPECT_COLOR(AtPixel(image, {40, -80}), BLUE);
    EXPECT_COLOR(AtPixel(image, {60, 0}), BLACK) << "the last quarter is cut off";
}

TEST_F(Panels, AreSentOnlyWhenTheyChangedAndNeedFewCalls) {
    const AtlasRef first = FourColours(), second = FourColours();
    DrawList list;
    list.SetMatrix(Place({0, 0}));
    for (int i = 0; i < 300; ++i) {
        // Sprites of two sheets take turns with text, so neighbours do not share a texture. The
        // single call expected below means that a change of texture must not cost one.
        list.AddSprite(*(i % 2 ? first : second)->Find("frame"), SQUARE, WHITE);
        list.AddText(Font::Bold(), "Label", {float(i), 0}, 20, WHITE);
    }
    Take();
    Gpu::Counts& counts = window->GetRenderer().Driver().counts;
    counts = {};
    list.SetMatrix(Place({30, 20}));
    list.SetAlpha(0.7f);
    window->Draw();
    EXPECT_EQ(counts.calls, 1);
    EXPECT_EQ(counts.meshesSent, 0);
    list.AddRect(SQUARE, WHITE);
    window->Draw();
    EXPECT_EQ(counts.meshesSent, 1);
    // The first round differs from what was sent before and raises the total to 2. The second
    // builds the very same square, and since contents are compared, refilling the list alone sends
    // nothing.
    for (int filled = 0; filled < 2; ++filled) {
        list.Clear();
        list.AddRect(SQUARE, WHITE);
        window->Draw();
    }
    EXPECT_EQ(counts.meshesSent, 2) << "the same once more";
}

TEST_F(Panels, FollowTheSizeOfTheWindow) {
    DrawList list;
    list.SetMatrix(Place({0, 0}));
    list.AddText(Font::Bold(), "가", {0, 0}, 20, WHITE);
    Take();
    // The glyph was made for the window's former size. Resizing does not rebuild the list, it just
    // stops being fresh, and whoever owns it has to clear and fill it again.
    ASSERT_TRUE(list.IsFresh());
    window->Resize(600, 1080);
    EXPECT_FALSE(list.IsFresh()) << "its glyphs are drawn at another size now";
    list.Clear();
    list.AddRect({{-190, -350}, {190, 350}}, RED);
    const Image image = Take();
    EXPECT_EQ(image.width, 600);
    EXPECT_COLOR(AtPixel(image, {-185, 345}), RED);
    EXPECT_COLOR(AtPixel(image, {-195, 0}), BLACK);
}

TEST_F(Panels, WhatNobodySeesIsNotDrawn) {
    constexpr Rect SCREEN{{-640, -360}, {640, 360}}, HALF{{-640, -360}, {0, 360}};
    const AtlasRef atlas = FourColours();
    // Begins like a picture without holes.
    const std::string_view beginning("RIFF<\0\0\0WEBPVP8 0\0\0\0\xD0\1\0\x9D\1*\2\0\2\0\2\0", 32);
    // The length is given above because the bytes contain zeros, where a plain string would end.
    // The picture is accepted and passes for opaque here; that it cannot be shown comes out when
    // it is decoded.
    const TextureRef torn = Texture::Read("torn", std::string(beginning));
    ASSERT_TRUE(torn && torn->IsOpaque());
    // isSeen tells whether the red square below must still be painted. Cover and square take two
    // triangles each, so a hidden square leaves 2 and a seen one makes 4, even if half of it is
    // covered.
    const struct {
        const char* what;
        std::function<void(DrawList&)> cover;
        bool isSeen;
    } CASES[] = {
        {"a whole screen", [&](DrawList& list) { list.AddRect(SCREEN, BLUE); }, false},
        {"one that fades in",
         [&](DrawList& list) {
             list.AddRect(SCREEN, BLUE);
             list.SetAlpha(0.9f);
         },
         true},
        {"a half", [&](DrawList& list) { list.AddRect(HALF, BLUE); }, true},
        {"one that is cut off",
         [&](DrawList& list) {
             list.AddRect(SCREEN, BLUE);
             list.SetClip(Rect{{-2, -1}, {0, 1}});
         },
         true},
        {"one with a soft edge",
         [&](DrawList& list) {
             list.AddRect(SCREEN, BLUE);
             list.SetFade({{{-2, -1}, {2, 1}}, {0, 1.1f, 0, 0}});
         },
         true},
        {"one with holes", [&](DrawList& list) { list.AddSprite(*atlas->Find("frame"), SCREEN, WHITE); },
         true},
        {"one whose picture is torn", [&](DrawList& list) { list.AddPicture(torn, SCREEN, WHITE); }, true},
        {"one that lies just above it", [&](DrawList& list) { list.AddRect(SQUARE, BLUE); }, false},
    };
    DrawList below;
    below.SetMatrix(Place({0, 0}));
    below.AddRect(SQUARE, RED);
    for (const auto& each : CASES) {
        DrawList above;
        above.SetMatrix(Place({0, 0}));
        above.SetDepth(1);
        each.cover(above);
        Take();
        Gpu::Counts& counts = window->GetRenderer().Driver().counts;
        counts = {};
        // A frame equal to the last one is skipped and would leave no triangles to count. DrawNext
        // has the next Draw paint although nothing changed.
        window->GetRenderer().DrawNext();
        window->Draw();
        EXPECT_EQ(counts.triangles, each.isSeen ? 4 : 2) << each.what;
    }
}

// It is painted around what covers the rest: no line may stay open between them.
TEST_F(Panels, WhatIsSeenInPartIsWhole) {
    DrawList below, above;
    below.AddRect({{-200, -200}, {200, 200}}, RED);
    above.AddRect(SQUARE, BLUE);
    above.SetDepth(1);
    for (const Vec2 place : {Vec2(0), Vec2(0.3f, 0.7f), Vec2(-60.5f, 20.25f), Vec2(180, -170)}) {
        // Red shrinks by a hundredth and blue grows by one, so their edges come from different
        // matrices and rounding could open a gap between them. Red still reaches at least 196
        // pixels to each side, beyond the 190 searched below.
        below.SetMatrix(Place(place * 0.01f, 0.99f));
        above.SetMatrix(Place(place, 1.01f));
        const Image image = Take();
        int open = 0;
        for (float y = -190; y < 190; ++y)
            for (float x = -190; x < 190; ++x) {
                const Color seen = AtPixel(image, {x, y});
                open += !Near(seen, RED) && !Near(seen, BLUE);
            }
        EXPECT_EQ(open, 0) << place.x;
        EXPECT_COLOR(AtPixel(image, place), BLUE);
    }
}

TEST_F(Panels, APictureThatWouldBeTheSameIsNotDrawnAgain) {
    const TextureRef sheet = Texture::MakeSheet(8, 8, Texture::Format::Colour);
    DrawList list, hidden;
    for (DrawList* each : {&list, &hidden}) {
        each->SetMatrix(Place({0, 0}));
        each->AddPicture(sheet, SQUARE, WHITE);
    }
    hidden.SetShown(false);
    const std::vector<uint8_t> pixels(8 * 8 * 4, 255);
    // Each change comes on top of the earlier ones, so their order counts: hidden must be shown
    // before hiding it is a change. Put alters the pixels of the sheet and touches no list.
    const std::pair<const char*, std::function<void()>> CHANGES[] = {
        {"alpha", [&] { list.SetAlpha(0.5f); }},
        {"contents", [&] { list.AddRect(SQUARE, RED); }},
        {"another picture in the same place", [&] { sheet->Put(0, 0, 8, 8, pixels.data()); }},
        {"clipping", [&] { list.SetClip(Rect{{-1, -1}, {1, 0}}); }},
        {"a soft edge", [&] { list.SetFade({{{-1, -1}, {1, 1}}, Vec4(0.1f)}); }},
        {"one more", [&] { hidden.SetShown(true); }},
        {"one less", [&] { hidden.SetShown(false); }},
        {"the window's size", [&] { window->Resize(1000, 720); }},
    };
    Renderer& renderer = window->GetRenderer();
    for (const auto& [what, change] : CHANGES) {
        Take();
        EXPECT_FALSE(renderer.Draw()) << "before " << what;
        change();
        EXPECT_TRUE(renderer.Draw()) << what;
    }

    // Figures are painted anew in every frame.
    const TextureRef red = Texture::Make({1, 1, {255, 0, 0, 255}}),
                     blue = Texture::Make({1, 1, {0, 0, 255, 255}});
    // Fills the list anew each time, though perhaps with equal contents. Draw has to compare them
    // with the last frame: the same texture gives false, another one in the same place gives true.
    const auto paint = [&](const TextureRef& texture) {
        list.Clear();
        list.AddPicture(texture, SQUARE, WHITE);
        return renderer.Draw();
    };
    paint(blue);
    EXPECT_TRUE(paint(red));
    EXPECT_FALSE(paint(red));
    EXPECT_FALSE(paint(red)) << "nor the time after";
    EXPECT_TRUE(paint(blue)) << "in the same place";
}

class Type : public Picture {};

TEST_F(Type, IsAsSharpBetweenPixelsAsOnThem) {
    auto brightest = [&](Vec2 place) {
        DrawList list;
        list.SetMatrix(Place(place));
        list.AddText(Font::Bold(), "ㅡ", {0.3f, 0.4f}, 17, WHITE);
        const Image image = Take();
        int most = 0;
        for (size_t i = 0; i < image.pixels.size(); i += 4) most = std::max<int>(most, image.pixels[i]);
        return most;
    };
    // A thin stroke lying between two rows would spread over both at about half strength, near
    // 128. Staying above 180, and within 5 after a shift of half a pixel, rules that out.
    const int onPixel = brightest({0, 0});
    EXPECT_GT(onPixel, 180);
    EXPECT_NEAR(brightest({0.5f, 0.5f}), onPixel, 5);
}

TEST_F(Type, MeasuresWhatItDraws) {
    Font& font = Font::Bold();
    const float kerned = font.Width("AV", 100), apart = font.Advance('A', 100) + font.Advance('V', 100);
    EXPECT_LT(kerned, apart);
    EXPECT_FLOAT_EQ(font.Width("불꽃 Wave", 40), 2 * font.Width("불꽃 Wave", 20));

    DrawList list;
    list.SetMatrix(Place({0, 0}));
    const float width = list.AddText(font, "한글H", {0, 0}, 60, WHITE);
    const Image image = Take();
    // The text starts at x 0 on a baseline at y 0, and everything just outside its measures must
    // stay black. Ascent and descent both count as positive away from the baseline, hence the
    // minus below.
    for (float x : {-2.0f, width + 1})
        for (float y = -30; y < 60; ++y) EXPECT_COLOR(AtPixel(image, {x, y}), BLACK) << x << ' ' << y;
    for (float x = -5; x < width + 5; ++x)
        for (float y : {font.Ascent(60) + 1, -font.Descent(60) - 1})
            EXPECT_COLOR(AtPixel(image, {x, y}), BLACK);
}

TEST_F(Type, FadesTogetherWithItsOutline) {
    constexpr Color GROUND{0.2f, 0.6f, 0.4f, 1}, INK{0.1f, 0.1f, 0.2f, 1}, LIGHT{0.8f, 0.9f, 1, 1};
    DrawList ground, text;
    ground.SetMatrix(Place({0, 0}));
    ground.AddRect(SQUARE, GROUND);
    text.SetMatrix(Place({0, 0}));
    text.AddText(Font::Bold(), "■", {-20, -10}, 40, INK, 3);
    text.AddGlyphOn(INK, Font::Bold(), U'■', {-20, -10}, 40, LIGHT);
    for (const float alpha : {1.0f, 0.5f, 0.2f}) {
        text.SetAlpha(alpha);
        // The colour that results if ink and light fade as one. At alpha 0.5 green is 0.6 + (0.9 -
        // 0.6) * 0.5 = 0.75; blending the ink first and the light over it would give 0.35, then
        // 0.625.
        const auto between = [alpha](float from, float to) { return from + (to - from) * alpha; };
        EXPECT_COLOR(AtPixel(Take(), {0, 4}), Color(between(GROUND.r, LIGHT.r), between(GROUND.g, LIGHT.g),
                                                    between(GROUND.b, LIGHT.b)));
    }
}

TEST_F(Type, ShowsNothingForAMissingGlyphAndSaysSoOnce) {
    Font& font = Font::ExtraBold();
    auto measure = [&] {
        EXPECT_EQ(font.Width("\U00013000\U00013000", 20), 0);  // a hieroglyph
        EXPECT_FALSE(font.Find(U'\U00013000', 20).texture);
    };
    // Six requests, three in each call, may cause one warning. The sum is static so that tests
    // repeated in the same process keep the count of the first run, as the font would stay silent
    // in a second.
    static const int warnings = CountWarnings(measure) + CountWarnings(measure);  // in the program's life
    EXPECT_EQ(warnings, 1);
    EXPECT_TRUE(font.Find(U'🦊', 20).coloured) << "emoji come from their own font";
}

TEST(Text, IsReadCharacterByCharacterEvenWhenDamaged) {
    // The damaged samples show the rule: a bad byte becomes one U+FFFD and reading goes on with
    // the very next byte. \xFF and b are separate literals because the escape would otherwise take
    // the b as another hex digit.
    const struct {
        std::string_view text;
        std::u32string_view read;
    } CASES[] = {
        {"aé가🦊", U"aé가🦊"},
        {"a\xFF"
         "b",
         U"a\uFFFDb"},
        {"\xEA\xB0", U"\uFFFD\uFFFD"},            // cut off
        {"\xC0\x80", U"\uFFFD\uFFFD"},            // longer than it may be
        {"\xED\xA0\x80", U"\uFFFD\uFFFD\uFFFD"},  // half a pair
    };
    for (const auto& each : CASES) {
        std::u32string read;
        for (std::string_view rest = each.text; !rest.empty();) read += NextCharacter(rest);
        EXPECT_EQ(read, each.read);
    }
}

// As in a game: pictures are decoded beside the frame, and the chip has room for two of three.
TEST_F(Panels, PicturesLeaveForThoseThatAreWantedMore) {
    constexpr int SIDE = 1024, MEGABYTES = 6;  // of each picture
    Gpu& driver = window->GetRenderer().Driver();
    driver.takesPicturesLater = true;
    Take();  // the window has a picture of its own
    // Grants 12 MB beyond what is there now and keeps the old budget for the end of the test,
    // since the variable is shared by the whole program. The bare pixels of one picture are 1024 *
    // 1024 * 4 bytes, 4 MB.
    const int limit =
        std::exchange(Graphics::pictureMegabytes, int(driver.BytesThere() >> 20) + 2 * MEGABYTES);
    const auto plain = [](const char* name, const Color& color) {
        Image image{SIDE, SIDE, {}};
        for (int i = 0; i < SIDE * SIDE; ++i)
            for (const float part : {color.r, color.g, color.b, 1.0f})
                image.pixels.push_back(uint8_t(part * 255));
        return Texture::Read(name, image.Write());
    };
    const TextureRef red = plain("red", RED), green = plain("green", GREEN), blue = plain("blue", BLUE);
    DrawList left, right;
    left.SetMatrix(Place({-50, 0}));
    right.SetMatrix(Place({50, 0}));
    // What a person sees on both sides.
    const auto show = [&](const TextureRef& first, const TextureRef& second) {
        for (auto [list, texture] : {std::pair(&left, first), std::pair(&right, second)}) {
            list->Clear();
            list->AddPicture(texture, SQUARE, WHITE, {{0, 1}, {1, 0}});
        }
        Image image;
        // A picture may still be on its way when the first image is taken, so drawing repeats
        // until none is awaited.
        do image = Take();
        while (driver.IsExpecting());
        EXPECT_LE(driver.BytesThere() >> 20, size_t(Graphics::pictureMegabytes));
        return std::pair(AtPixel(image, {-50, 0}), AtPixel(image, {50, 0}));
    };
    const auto isThere = [&](const TextureRef& texture) {
        // Finds out by taking away: if forgetting the texture frees bytes, it was there. Asking
        // therefore removes it as well.
        const size_t before = driver.BytesThere();
        driver.Forget(*texture);
        return driver.BytesThere() < before;
    };
    const auto expect = [&](const TextureRef& texture) {
        driver.Expect(texture);
        while (driver.IsExpecting()) driver.TakePictures();
    };
    // Red and green are on the screen and fill the budget, so blue finds no place. Once green is
    // shown alone, red has to make room, and the last two calls bring back what was pushed out.
    EXPECT_COLOR(show(red, green).first, RED);
    expect(blue);
    EXPECT_FALSE(isThere(blue)) << "it took the place of one that is seen";
    EXPECT_COLOR(show(green, green).first, GREEN);
    expect(blue);
    EXPECT_FALSE(isThere(red)) << "nobody has wanted it for longest";
    EXPECT_COLOR(show(blue, red).first, BLUE);
    EXPECT_COLOR(show(green, red).second, RED);

    // The one on the screen stays a little longer where the next one would be full of holes.
    DrawList page;
    page.SetMatrix(Place({0, 0}));
    const Image large{2048, 1536, std::vector<uint8_t>(4 * 2048 * 1536, 255)};
    for (const char* name : {"sky", "ground"})
        page.AddPicture(Texture::Read(name, large.Write()), SQUARE, WHITE, {{0, 1}, {1, 0}});
    Renderer& renderer = window->GetRenderer();
    // With true, Draw returns false and leaves the old picture standing while pictures are
    // lacking. Each of these two has 2048 * 1536 * 4 bytes, 12 MB, so together they exceed the 12
    // granted and must arrive all the same.
    EXPECT_FALSE(renderer.Draw(true));
    while (driver.IsShort()) driver.TakePictures();
    EXPECT_TRUE(renderer.Draw(true));
    page.Clear();

    const std::string file = Image{2, 2, std::vector<uint8_t>(16, 255)}.Write();
    // Without its last 20 bytes the file is still accepted here and fails when it is decoded. The
    // listener therefore has to be in place before show, which must come to an end and leave the
    // spot empty.
    const TextureRef torn = Texture::Read("torn", file.substr(0, file.size() - 20));
    ASSERT_TRUE(torn);
    std::string said;
    const int listener = Log::Listen([&](const LogLine& line) { said += line.text; });
    EXPECT_COLOR(show(torn, green).first, BLACK);
    Log::StopListening(listener);
    EXPECT_NE(said.find("torn"), said.npos) << said;

    driver.takesPicturesLater = false;
    Graphics::pictureMegabytes = limit;
}

// A figure leaves between two frames, while its pictures are on their way.
TEST_F(Panels, PicturesGivenUpWhileTheyAreAwaitedHoldNobodyUp) {
    Gpu& driver = window->GetRenderer().Driver();
    driver.takesPicturesLater = true;
    const std::string file = Image{2, 2, std::vector<uint8_t>(16, 255)}.Write();
    const TextureRef seen = Texture::Read("seen", file);
    for (const bool isDrawn : {true, false}) {
        Mesh mesh;
        const auto want = [&](const TextureRef& texture) {
            mesh.Clear();
            mesh.AddQuad(texture, {}, {}, {});
            driver.Want(mesh);
        };
        TextureRef gone = Texture::Read("gone", file);
        isDrawn ? want(gone) : driver.Expect(gone);
        // The picture given up was asked for first and so comes before this one. want clears the
        // mesh, which then holds seen alone, and reset drops the test's own reference; CatchUp
        // must still finish with seen loaded.
        want(seen);
        gone.reset();
        driver.CatchUp();
        EXPECT_TRUE(driver.Has(*seen)) << isDrawn;
        EXPECT_FALSE(driver.IsExpecting()) << isDrawn;
        // Otherwise seen would already be there in the second round and prove nothing.
        driver.Forget(*seen);
    }
    driver.takesPicturesLater = false;
}

TEST(Pictures, SurviveTheirFileAndRefuseDamage) {
    // The second pixel is partly transparent: its 10, 20, 30 must come back unchanged and not
    // multiplied by its alpha of 40.
    const Image image{2, 1, {255, 0, 0, 255, 10, 20, 30, 40}};
    const std::string png = image.Write();
    EXPECT_EQ(Image::Read(png).pixels, image.pixels);
    for (const std::string& damaged : {std::string(), std::string("no picture"), png.substr(0, 40)}) {
        std::string error;
        EXPECT_TRUE(Image::Read(damaged, &error).IsEmpty());
        EXPECT_NE(error, "");
    }
    EXPECT_FALSE(Texture::Read("none", "no picture"));
}

TEST(Atlases, NameAMissingSpriteOnce) {
    const AtlasRef atlas = FourColours();
    // Find reports a name it lacks and Has stays silent. Of four questions one leaves a warning,
    // because the second Find asks for a name already reported.
    auto ask = [&] {
        EXPECT_FALSE(atlas->Find("nobody"));
        EXPECT_FALSE(atlas->Has("nobody either"));
    };
    static const int warnings = CountWarnings(ask) + CountWarnings(ask);  // in the program's life
    EXPECT_EQ(warnings, 1);
}
