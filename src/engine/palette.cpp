#include "engine/palette.h"

#include <array>
#include <charconv>
#include <utility>

namespace {

constexpr struct {
    std::string_view name;
    std::string_view color;
} NAMED[] = {
    // text on dark: main, second, quiet
    {"white", "FFFFFF"},
    {"soft", "C9C9F0"},
    {"mute", "ACABDD"},
    // text on gold and cream
    {"brown", "3A2410"},
    {"brown2", "7A5836"},
    // better or enough, worse or not enough, the number that counts; text on a button that is off
    {"gain", "8BE79B"},
    {"loss", "FF9A8F"},
    {"value", "FFD977"},
    {"off", "B9B9DA"},
    // outline of text on pictures; what lies below a popup
    {"ink", "17152E"},
    {"cover", "100D2AA8"},
    // lines and grounds of one colour
    {"panel_line", "5A5BA3"},
    {"well", "25244F"},
    {"row", "2A2958"},
    {"popup_edge", "F3C35B"},
    {"letter_line", "DDBB7C"},
    {"letter_lip", "CFAE74"},
    // grades: frames and gems, text on dark, text on cream
    {"grade1", "A9B4C6"},
    {"grade2", "74C35B"},
    {"grade3", "4B9BF2"},
    {"grade4", "AE63EA"},
    {"grade5", "F0584F"},
    {"grade6", "FFC63A"},
    {"grade1_light", "D5DCE6"},
    {"grade2_light", "A5DB74"},
    {"grade3_light", "9CCBFF"},
    {"grade4_light", "D9A8FF"},
    {"grade5_light", "FF9A8F"},
    {"grade6_light", "FFD65C"},
    {"grade1_deep", "5F6A7C"},
    {"grade2_deep", "4A7F2A"},
    {"grade3_deep", "2A6FC0"},
    {"grade4_deep", "8A3CC4"},
    {"grade5_deep", "C0352F"},
    {"grade6_deep", "8F5E0C"},
};

struct Exchange {
    std::string_view written, onDark;
    std::string_view onCream = {};  // empty: as written
};
constexpr Exchange EXCHANGED[] = {
    {"256837", "8BE79B"}, {"72A137", "A5DB74", "4A7F2A"}, {"166AD7", "9CCBFF", "2A6FC0"},
    {"3D89FF", "9CCBFF"}, {"9C0CBD", "D9A8FF", "8A3CC4"}, {"E12222", "FF9A8F", "C0352F"},
    {"00FF00", "8BE79B"}, {"E75D5D", "FF9A8F"},           {"1EDD38", "8BE79B"},
    {"FD3538", "FF9A8F"}, {"ABBBC4", "D5DCE6", "5F6A7C"}, {"E3CA15", "FFD65C", "8F5E0C"},
    {"D6BC45", "FFD65C"}, {"A775BC", "D9A8FF"},           {"60A4CB", "9CCBFF"},
    {"7B9646", "A5DB74"},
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
            const Exchange& each = EXCHANGED[i];
            ReadColor(each.written, colors[i][0]);
            ReadColor(each.onDark, colors[i][1]);
            ReadColor(each.onCream.empty() ? each.written : each.onCream, colors[i][2]);
        }
        return colors;
    }();
    for (const auto& [written, onDark, onCream] : exchanged)
        if (written.r == color.r && written.g == color.g && written.b == color.b) {
            const Color& shown = isDark ? onDark : onCream;
            return {shown.r, shown.g, shown.b, color.a};
        }
    return color;
}
