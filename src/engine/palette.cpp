#include "engine/palette.h"

#include <array>
#include <charconv>
#include <utility>

namespace {

constexpr struct {
    std::string_view name;
    std::string_view color;
} NAMED[] = {
    // grounds of leather, from top to bottom, with their upper rim and line; sunk areas, rows and strips in
    // them
    {"panel", "5E3636"},
    {"panel_low", "482A34"},
    {"panel_rim", "8A5A50"},
    {"panel_line", "F0C08A66"},
    {"popup_edge", "F3C35B"},
    {"well", "34202C"},
    {"well_rim", "1E1018"},
    {"row", "3C2530"},
    {"row_rim", "24141C"},
    // paper, from top to bottom, with its line and lip; sunk areas in it
    {"letter", "FFF8E7"},
    {"letter_low", "F7E8C8"},
    {"letter_line", "DDBB7C"},
    {"letter_lip", "CFAE74"},
    {"letter_well", "F3E3BF"},
    // text on dark: main, second, quiet; on a button that is off
    {"white", "FFFFFF"},
    {"soft", "C9C9F0"},
    {"mute", "ACABDD"},
    {"off", "DCDCF4"},
    // text on gold and paper: main, second
    {"brown", "3A2410"},
    {"brown2", "7A5836"},
    // better or enough, worse or not enough, the number that counts: on dark, on paper
    {"gain", "7DE8C8"},
    {"loss", "FF9B7C"},
    {"value", "FFD977"},
    {"gain_deep", "0B6660"},
    {"loss_deep", "B02E10"},
    {"value_deep", "7A4E08"},
    // outline of text on pictures; what lies below a popup
    {"ink", "17152E"},
    {"cover", "240F1A60"},
    // grades: frames, feet and gems, text on dark, text on paper
    {"grade1", "CCCDD6"},
    {"grade2", "82DF95"},
    {"grade3", "79A6FA"},
    {"grade4", "7D43CC"},
    {"grade5", "CC3A36"},
    {"grade6", "FFBE30"},
    {"grade1_light", "D5DCE6"},
    {"grade2_light", "A5DB74"},
    {"grade3_light", "9CCBFF"},
    {"grade4_light", "D9A8FF"},
    {"grade5_light", "FF9A8F"},
    {"grade6_light", "FFD65C"},
    {"grade1_deep", "56617A"},
    {"grade2_deep", "3C6E1F"},
    {"grade3_deep", "2462AB"},
    {"grade4_deep", "8A3CC4"},
    {"grade5_deep", "B02E28"},
    {"grade6_deep", "7F520A"},
    // elements: discs with a white sign
    {"earth", "7A5236"},
    {"water", "5AA2FA"},
    {"fire", "EE5A30"},
    {"wind", "3DBB84"},
    {"light", "F5B82E"},
    {"dark", "6336C4"},
    {"abyss", "DE6CB2"},
};

// What code and tables write into texts, and the names of what is shown for it on dark and on paper.
constexpr struct {
    std::string_view written, onDark, onPaper;
} EXCHANGED[] = {
    {"FFFFFF", "white", "brown"},
    {"E5E5E5", "white", "brown"},
    {"C9C9F0", "soft", "brown2"},
    {"ACABDD", "mute", "brown2"},
    {"A4A4A4", "mute", "brown2"},
    {"8C8CC4", "mute", "brown2"},
    // better, enough
    {"256837", "gain", "gain_deep"},
    {"00FF00", "gain", "gain_deep"},
    {"1EDD38", "gain", "gain_deep"},
    {"65E55E", "gain", "gain_deep"},
    {"7DE8C8", "gain", "gain_deep"},
    {"A7CB60", "gain", "gain_deep"},
    {"58C17A", "gain", "gain_deep"},
    // worse, not enough
    {"E75D5D", "loss", "loss_deep"},
    {"FD3538", "loss", "loss_deep"},
    {"E55E5E", "loss", "loss_deep"},
    {"FF9B7C", "loss", "loss_deep"},
    // the number that counts
    {"FFD977", "value", "value_deep"},
    {"FFD97A", "value", "value_deep"},
    {"FFD877", "value", "value_deep"},
    {"FFF7A1", "value", "value_deep"},
    {"FFB700", "value", "value_deep"},
    {"FF9F28", "value", "value_deep"},
    {"E5BA3E", "value", "value_deep"},
    {"CDA942", "value", "value_deep"},
    {"EDDB98", "value", "value_deep"},
    {"F9CB49", "value", "value_deep"},
    // grades, also those of potential
    {"ABBBC4", "grade1_light", "grade1_deep"},
    {"72A137", "grade2_light", "grade2_deep"},
    {"7B9646", "grade2_light", "grade2_deep"},
    {"166AD7", "grade3_light", "grade3_deep"},
    {"3D89FF", "grade3_light", "grade3_deep"},
    {"60A4CB", "grade3_light", "grade3_deep"},
    {"70A3F3", "grade3_light", "grade3_deep"},
    {"9C0CBD", "grade4_light", "grade4_deep"},
    {"A775BC", "grade4_light", "grade4_deep"},
    {"E12222", "grade5_light", "grade5_deep"},
    {"E3CA15", "grade6_light", "grade6_deep"},
    {"D6BC45", "grade6_light", "grade6_deep"},
    // what happens in a battle (ColorSet.xml), as its log tells it
    {"8FD6FF", "grade3_light", "grade3_deep"},
    {"7EC8FF", "grade3_light", "grade3_deep"},
    {"FFD95E", "value", "value_deep"},
    {"F3D88F", "value", "value_deep"},
    {"B9C2D6", "soft", "brown2"},
    {"93F0A0", "gain", "gain_deep"},
    {"A9F0B4", "gain", "gain_deep"},
    {"D98BE8", "grade4_light", "grade4_deep"},
    {"FF8A7A", "loss", "loss_deep"},
};

}  // namespace

bool ReadNamedColor(std::string_view text, Color& color) {
    const size_t slash = text.find('/');
    int percent = 100;
    if (slash != text.npos) {
        const std::string_view share = text.substr(slash + 1);
        auto [end, error] = std::from_chars(share.data(), share.data() + share.size(), percent);
        if (error != std::errc() || end != share.data() + share.size() || percent < 0 || percent > 100)
            return false;
    }
    for (const auto& named : NAMED)
        if (named.name == text.substr(0, slash)) {
            ReadColor(named.color, color);
            color.a *= static_cast<float>(percent) / 100;
            return true;
        }
    return false;
}

Color NamedColor(std::string_view name) {
    Color color;
    ReadNamedColor(name, color);
    return color;
}

Color OnGround(const Color& color, bool isDark) {
    // Labels ask for each letter, so the texts are read once.
    static const auto exchanged = [] {
        std::array<std::array<Color, 3>, std::size(EXCHANGED)> colors;
        for (size_t i = 0; i < colors.size(); ++i) {
            ReadColor(EXCHANGED[i].written, colors[i][0]);
            colors[i][1] = NamedColor(EXCHANGED[i].onDark);
            colors[i][2] = NamedColor(EXCHANGED[i].onPaper);
        }
        return colors;
    }();
    for (const auto& [written, onDark, onPaper] : exchanged)
        if (written.r == color.r && written.g == color.g && written.b == color.b) {
            const Color& shown = isDark ? onDark : onPaper;
            return {shown.r, shown.g, shown.b, color.a};
        }
    return color;
}
