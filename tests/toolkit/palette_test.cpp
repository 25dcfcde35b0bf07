// Whatever a colour says can be read on its ground, and told from the others by everybody.
#include "engine/palette.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <numbers>
#include <regex>
#include <set>
#include <string>
#include <vector>

#include "engine/files/files.h"

namespace {

using Names = std::vector<std::string>;

// Light as it is, without the curve of screens.
Vec3 Linear(const Color& color) {
    // The curve of sRGB: a straight piece near black and a power above it, so that a share of 0.5
    // becomes about 0.214. The weights and matrices below hold for linear light and would be wrong
    // without this step.
    auto light = [](float share) {
        return share <= 0.04045f ? share / 12.92f : std::pow((share + 0.055f) / 1.055f, 2.4f);
    };
    return {light(color.r), light(color.g), light(color.b)};
}

// As the accessibility guidelines for web content define it.
float Contrast(const Color& one, const Color& other) {
    auto brightness = [](const Color& color) {
        return glm::dot(Linear(color), Vec3(0.2126f, 0.7152f, 0.0722f));
    };
    // The braces matter: with a list minmax returns copies, while with two arguments it would
    // return references to temporaries that are gone by the next line.
    const auto [dark, bright] = std::minmax({brightness(one), brightness(other)});
    // The 0.05 keeps black from dividing by zero. White on black gives 1.05 / 0.05 = 21, the
    // highest ratio there is.
    return (bright + 0.05f) / (dark + 0.05f);
}

// How colours look to somebody: rows of red, green and blue (Machado, Oliveira and Fernandes, 2009).
struct Eyes {
    // Ends the message of a failed check, after "for somebody".
    const char* who;
    Vec3 red, green, blue;
};
// The first entry changes nothing, so that full sight goes through the same steps as the others.
// The numbers of each row add up to 1, within rounding, which keeps greys grey; a new row should
// do so too.
constexpr Eyes EYES[] = {
    {"who sees all colours", {1, 0, 0}, {0, 1, 0}, {0, 0, 1}},
    {"who lacks red", {0.152f, 1.053f, -0.205f}, {0.115f, 0.786f, 0.099f}, {-0.004f, -0.048f, 1.052f}},
    {"who lacks green", {0.367f, 0.861f, -0.228f}, {0.280f, 0.673f, 0.047f}, {-0.012f, 0.043f, 0.969f}},
    {"who lacks blue", {1.256f, -0.077f, -0.179f}, {-0.078f, 0.931f, 0.148f}, {0.005f, 0.691f, 0.304f}},
};

Vec3 SeenBy(const Eyes& eyes, const Color& color) {
    const Vec3 light = Linear(color);
    // Negative factors can lead below 0: pure blue gives a red of -0.205 for who lacks red. Such
    // light does not exist and would upset the steps that follow.
    return glm::clamp(
        Vec3(glm::dot(light, eyes.red), glm::dot(light, eyes.green), glm::dot(light, eyes.blue)), 0.0f, 1.0f);
}

// Lightness from 0 to 100, and two axes of colour that are both 0 for greys.
struct Lab {
    double l, a, b;
};

Lab ToLab(const Vec3& light) {
    // Near black the cube root is too steep, so a straight line takes its place. At 0 it gives 16
    // / 116, which makes the lightness exactly 0.
    auto root = [](double t) { return t > 216.0 / 24389 ? std::cbrt(t) : (24389.0 / 27 * t + 16) / 116; };
    // The factors are already divided by the white point and add up to 1 in each line. White
    // therefore yields three ones: lightness 100 and no colour.
    const double x = root(glm::dot(light, Vec3(0.4339f, 0.3762f, 0.1899f)));
    const double y = root(glm::dot(light, Vec3(0.2126f, 0.7152f, 0.0722f)));
    const double z = root(glm::dot(light, Vec3(0.0178f, 0.1095f, 0.8727f)));
    return {116 * y - 16, 500 * (x - y), 200 * (y - z)};
}

// CIEDE2000: 1 is just seen by who looks closely, 9 at a glance.
double Distance(Lab one, Lab other) {
    constexpr double TURN = 2 * std::numbers::pi, DEGREE = TURN / 360;
    // Close to 0 for dull colours and to 1 for vivid ones; at a chroma of 25 it is the root of a
    // half, about 0.71.
    auto grey = [](double chroma) {
        return std::sqrt(std::pow(chroma, 7) / (std::pow(chroma, 7) + std::pow(25, 7)));
    };
    // Stretches the first axis by up to 1.5 for dull colours and hardly at all for vivid ones. The
    // chroma and hue below must be taken from the stretched values.
    const double stretch = 1.5 - 0.5 * grey((std::hypot(one.a, one.b) + std::hypot(other.a, other.b)) / 2);
    one.a *= stretch;
    other.a *= stretch;
    const double chroma1 = std::hypot(one.a, one.b), chroma2 = std::hypot(other.a, other.b);
    const double hue1 = std::atan2(one.b, one.a);
    // The short way round the circle, from minus to plus half a turn: from 170 to -170 degrees it
    // is 20 and not -340.
    const double turned = std::remainder(std::atan2(other.b, other.a) - hue1, TURN);
    const double lightness = (one.l + other.l) / 2 - 50, chroma = (chroma1 + chroma2) / 2;
    // The middle is found by going half of that way, so 170 and -170 degrees meet at 180 and not
    // at 0. Greys have no real hue, but then the product of the chromas is 0 and the hue drops out
    // of the result.
    const double hue = hue1 + turned / 2, blueness = std::remainder(hue - 275 * DEGREE, TURN) / (25 * DEGREE);
    const double weight = 1 - 0.17 * std::cos(hue - 30 * DEGREE) + 0.24 * std::cos(2 * hue) +
                          0.32 * std::cos(3 * hue + 6 * DEGREE) - 0.2 * std::cos(4 * hue - 63 * DEGREE);
    const double dl =
        (other.l - one.l) / (1 + 0.015 * lightness * lightness / std::sqrt(20 + lightness * lightness));
    const double dc = (chroma2 - chroma1) / (1 + 0.045 * chroma);
    const double dh = 2 * std::sqrt(chroma1 * chroma2) * std::sin(turned / 2) / (1 + 0.015 * chroma * weight);
    // Counts for vivid blues around 275 degrees and fades quickly on either side. There chroma and
    // hue are not independent, so their product enters the sum.
    const double slant = -2 * grey(chroma) * std::sin(60 * DEGREE * std::exp(-blueness * blueness));
    return std::sqrt(dl * dl + dc * dc + dh * dh + slant * dc * dh);
}

}  // namespace

TEST(Palette, EveryTextCanBeReadOnItsGrounds) {
    // Texts are checked against all grounds of their own group and none of the other: 12 * 4 + 11
    // * 3 = 81 pairs. The limit of 4.5 is the one that the guidelines set for text of normal size.
    const struct {
        Names texts, grounds;
    } cases[] = {
        {{"white", "soft", "mute", "gain", "loss", "value", "grade1_light", "grade2_light", "grade3_light",
          "grade4_light", "grade5_light", "grade6_light"},
         {"panel", "panel_low", "well", "row"}},
        {{"brown", "brown2", "gain_deep", "loss_deep", "value_deep", "grade1_deep", "grade2_deep",
          "grade3_deep", "grade4_deep", "grade5_deep", "grade6_deep"},
         {"letter", "letter_low", "letter_well"}},
    };
    for (const auto& [texts, grounds] : cases)
        for (const std::string& text : texts)
            for (const std::string& ground : grounds)
                EXPECT_GE(Contrast(NamedColor(text), NamedColor(ground)), 4.5f) << text << " on " << ground;
}

// Code and tables write colours that were chosen for other grounds.
TEST(Palette, WhatIsWrittenInColourCanBeReadOnLeatherAndPaper) {
    // Six hexadecimal digits in brackets, as in "[FF9F28]"; closing tags like "[-]" do not match.
    const std::regex mark(R"(\[([0-9A-Fa-f]{6})\])");
    std::set<std::string> found;
    for (const char* folder : {"/src/ui", "/src/data", "/src/screens", "/content/tables", "/content/layouts"})
        for (const auto& entry :
             std::filesystem::recursive_directory_iterator(SOURCE_DIR + std::string(folder))) {
            const std::string path = entry.path().string();
            if (!entry.is_regular_file() || path.find("devtools") != path.npos) continue;
            // Needs a name of its own, because the matches point into this string and it has to
            // outlive the loop.
            const std::string text = ReadWholeFile(path).value();
            for (std::sregex_iterator each(text.begin(), text.end(), mark), end; each != end; ++each)
                // In tables, digits alone are the number of something.
                if (const std::string code = (*each)[1];
                    path.ends_with(".cpp") || !std::ranges::all_of(code, isdigit))
                    found.insert(code);
        }
    // If a folder were empty or the pattern stopped matching, the loop below would have little to
    // check and pass for no reason.
    EXPECT_GT(found.size(), 20u);
    // The log of a battle writes in these.
    const std::regex color(R"re(="([0-9A-F]{6})")re");
    const std::string set =
        ReadWholeFile(SOURCE_DIR + std::string("/content/layouts/popup/ColorSet.xml")).value();
    for (std::sregex_iterator each(set.begin(), set.end(), color), end; each != end; ++each)
        found.insert((*each)[1]);
    for (const std::string& code : found) {
        Color written;
        ASSERT_TRUE(ReadColor(code, written));
        // The colour need not be readable as it was written. What is tested is the shade that
        // OnGround makes of it, once for the dark ground and once for the light one.
        EXPECT_GE(Contrast(OnGround(written, true), NamedColor("panel")), 4.5f) << code << " on leather";
        EXPECT_GE(Contrast(OnGround(written, false), NamedColor("letter_well")), 4.5f) << code << " on paper";
    }
}

TEST(Palette, EverybodyTellsApartWhatAColourSays) {
    // Colours are compared within their group only; a grade may well resemble an element.
    const Names groups[] = {
        {"grade1", "grade2", "grade3", "grade4", "grade5", "grade6"},
        {"earth", "water", "fire", "wind", "light", "dark", "abyss"},
        {"gain", "loss", "value"},
        {"gain_deep", "loss_deep"},
    };
    // Each pair is taken once, as the distance is the same both ways. That makes 15 + 21 + 3 + 1 =
    // 40 pairs for each kind of sight.
    for (const Eyes& eyes : EYES)
        for (const Names& group : groups)
            for (size_t i = 0; i < group.size(); ++i)
                for (size_t k = 0; k < i; ++k)
                    EXPECT_GE(Distance(ToLab(SeenBy(eyes, NamedColor(group[i]))),
                                       ToLab(SeenBy(eyes, NamedColor(group[k])))),
                              9)
                        << group[i] << " and " << group[k] << " for somebody " << eyes.who;
}

// The measure itself, by pairs from the paper that defines it (Sharma, Wu and Dalal, 2005).
TEST(Palette, MeasuresDistancesAsDefined) {
    // Two vivid blues near 275 degrees, where the slant has its greatest effect. The second pair
    // differs widely in everything, and the third very little.
    EXPECT_NEAR(Distance({50, 2.6772, -79.7751}, {50, 0, -82.7485}), 2.0425, 0.0001);
    EXPECT_NEAR(Distance({50, 2.5, 0}, {73, 25, -18}), 27.1492, 0.0001);
    EXPECT_NEAR(Distance({60.2574, -34.0099, 36.2677}, {60.4626, -34.1751, 39.4387}), 1.2644, 0.0001);
}
