// Text as it is shown: mark-up taken out, lines broken, cut and measured.
#include <gtest/gtest.h>

#include <string>

#include "engine/toolkit/text/text_layout.h"
#include "engine/toolkit/widget/label.h"

namespace {

// Checks the way of a text from its marked-up string to the lines shown: which marks vanish, which
// colour each letter keeps, which Korean particle is chosen, and where lines break or are cut.
// ReadMarkup makes letters out of a string and TextLayout sets them into lines with the widths
// that Typewriter gives. Utf8 and Lines turn the outcome back into strings, so that a table row
// can hold it. As each letter is one wide without kerning, widths in the tables are plain letter
// counts.
std::string Utf8(char32_t character) {
    if (character < 0x80) return std::string(1, static_cast<char>(character));
    std::string text;
    // Two bytes up to 0x7FF, three above. 0xAC00, for example, gives EA, B0 and 80. The tables
    // hold nothing that needs a fourth.
    if (character < 0x800)
        text += static_cast<char>(0xC0 | character >> 6);
    else
        text +=
            {static_cast<char>(0xE0 | character >> 12), static_cast<char>(0x80 | (character >> 6 & 0x3F))};
    return text + static_cast<char>(0x80 | (character & 0x3F));
}

// Every letter is one wide.
class Typewriter : public LetterWidths {
public:
    float Advance(char32_t) override { return 1; }
    float Kerning(char32_t, char32_t) override { return 0; }
};

// The letters as they stand, a bar between lines.
std::string Lines(const TextLayout& layout) {
    std::string text;
    uint16_t line = 0;
    for (const Letter& letter : layout.text.letters) {
        // One bar for each line passed, so an empty line shows as two bars in a row.
        for (; line < letter.line; ++line) text += '|';
        // A line break belongs to the line it ends. A text that ends in one therefore gets no bar
        // at its end, though its height counts two lines.
        if (letter.character != '\n') text += Utf8(letter.character);
    }
    return text;
}

}  // namespace

// Colours nest like a stack: in the first row b has mark 1, c has mark 2, d falls back to 1 and e
// to none. A closing mark with nothing open vanishes without effect, and what is no complete mark
// stays as text, letter for letter. A link's marks vanish without counting as a colour.
TEST(Markup, ShowsWhatIsNoneAndNestsWhatIs) {
    struct {
        const char* text;
        const char* letters;
        const char* colors;  // for each letter: which colour mark holds, 0 for none
    } const cases[] = {
        {"a[FF0000]b[00FF0080]c[-]d[-]e", "abcde", "01210"},
        {"[-][-]a[FF0000]b", "ab", "01"},
        {"[FF00]a [GG0000]b [] [", "[FF00]a [GG0000]b [] [", "0000000000000000000000"},
        {"[FF0000[00FF00]x", "[FF0000x", "00000001"},
        {"[url=key][EDDB98]a :[-][/url] b", "a : b", "11100"},
        {"[url=", "[url=", "00000"},
        {"", "", ""},
    };
    for (const auto& [text, letters, colors] : cases) {
        MarkedText read = ReadMarkup(text);
        std::string shown, used;
        for (const Letter& letter : read.letters) {
            shown += Utf8(letter.character);
            used += static_cast<char>('0' + letter.color);
        }
        EXPECT_EQ(shown, letters);
        EXPECT_EQ(used, colors) << text;
        EXPECT_EQ(StripMarkup(text), letters);
    }
}

// The form depends on whether the last letter before it ends in a consonant, and digits count as
// they are read in Korean: 7 is chil and takes the first form, 9 is gu and takes the second. For
// (으)로 a final ㄹ counts like a vowel. Colour marks and a space in between do not hinder it. After
// Latin letters, or with nothing before it, both forms stay.
TEST(Markup, KoreanParticlesFollowTheLastLetter) {
    const struct {
        const char* text;
        const char* shown;
    } cases[] = {
        {"꿀곰이(가) 도주 했다!", "꿀곰이 도주 했다!"},
        {"늑대이/가 나무을/를 보았다", "늑대가 나무를 보았다"},
        {"[FF0000]꿀곰[-] 이/가 등장했다!", "꿀곰이 등장했다!"},
        {"구름(으)로, 바람(으)로, 들(으)로", "구름으로, 바람으로, 들로"},
        {"골드 1,200이(가), 7이(가), 9이(가)", "골드 1,200이, 7이, 9가"},
        {"Sunpup이(가), 이/가", "Sunpup이(가), 이/가"},
        {"을(를) 교환 하였습니다.", "을(를) 교환 하였습니다."},
    };
    for (const auto& [text, expected] : cases) {
        std::string shown;
        for (const Letter& letter : ReadMarkup(text).letters) shown += Utf8(letter.character);
        EXPECT_EQ(shown, expected);
    }
}

// Two colours are opened and one is closed, so one closing mark is added. A stray closing mark
// opens nothing and needs no partner.
TEST(Markup, WhatAPlayerLeavesOpenEndsWithHisLine) {
    EXPECT_EQ(CloseMarkup("[FF0000]a[00FF00]b[-]"), "[FF0000]a[00FF00]b[-][-]");
    EXPECT_EQ(CloseMarkup("[-]a"), "[-]a");
}

// The width is 6. The long word is cut to three letters and three dots, which fill it exactly,
// while cdefgh just fits because the space behind it may hang over.
TEST(TextLayout, CutsAWordThatMustStayWhole) {
    const struct {
        const char* text;
        const char* lines;
        bool isCut;
    } cases[] = {{"ab Regeneration cd", "ab |Reg...|cd", true}, {"ab cdefgh ij", "ab |cdefgh |ij", false}};
    for (const auto& [text, lines, isCut] : cases) {
        Typewriter widths;
        LineRules rules{.width = 6, .wholeWords = true};
        TextLayout layout(ReadMarkup(text), widths, rules);
        EXPECT_EQ(Lines(layout), lines);
        EXPECT_EQ(layout.isCut, isCut) << text;
    }
}

// At width 16 the first row could hold "It is polite to", which is 15, but open would then stand
// alone, so to goes down with it. The rule works on each paragraph by itself.
TEST(TextLayout, LeavesNoWordAloneOnTheLastLine) {
    const struct {
        const char* text;
        float width;
        int maxLines;
        const char* lines;
        Vec2 size;
    } cases[] = {
        {"It is polite to open", 16, 0, "It is polite |to open", {12, 4}},
        {"It is polite to open\nOne two three four",
         16,
         0,
         "It is polite |to open|One two |three four",
         {12, 8}},
        {"Small Stone Box", 11, 0, "Small Stone |Box", {11, 4}},        // the first would be alone
        {"a b c regeneration", 12, 0, "a b c |regeneration", {12, 4}},  // there is no room
        {"one\ntwo", 9, 0, "one|two", {3, 4}},
        {"one two three four five", 9, 2, "one two |three...", {8, 4}},  // not even more is lost
    };
    for (const auto& [text, width, maxLines, lines, size] : cases) {
        Typewriter widths;
        // The third value, true here and false in the test below, turns this rule on. The 2 is the
        // height that each line adds.
        TextLayout layout(ReadMarkup(text), widths, {width, false, true, maxLines, 2, 0, 1.5f});
        EXPECT_EQ(Lines(layout), lines);
        EXPECT_EQ(layout.size, size) << text;
    }
}

// Words longer than a line are broken between letters, Hangul breaks at spaces, and Chinese
// characters break anywhere. A zero-width space allows a break and takes no room. Even at width 0
// each line takes one letter, so breaking comes to an end. Dots count towards the width: abcdefgh
// at 6 keeps three letters.
TEST(TextLayout, BreaksCutsAndMeasures) {
    constexpr float ANY = LineRules::ANY_WIDTH;
    struct {
        const char* text;
        float width;
        bool cut;
        int maxLines;
        const char* lines;
        Vec2 size;
    } const cases[] = {
        {"one two three", ANY, false, 0, "one two three", {13, 2}},
        {"one two three", 7, false, 0, "one two |three", {7, 4}},
        {"one two", 3, false, 0, "one |two", {3, 4}},
        {"longword ab", 3, false, 0, "lon|gwo|rd |ab", {3, 8}},
        {"소환수 훈련소", 4, false, 0, "소환수 |훈련소", {3, 4}},
        {"漢字漢字", 3, false, 0, "漢字漢|字", {3, 4}},
        {"C+ 공격력\u200B+9%", 7, false, 0, "C+ 공격력\u200B|+9%", {6, 4}},
        {"a\n\nb", ANY, false, 0, "a||b", {1, 6}},
        {"a\n b cde", 5, false, 0, "a| b |cde", {4, 6}},  // keeps its indent
        {"a\n", ANY, false, 0, "a", {1, 4}},
        {"abcdefgh", 6, true, 0, "abc...", {6, 2}},
        {"abcdef", 6, true, 0, "abcdef", {6, 2}},
        {"one two three four", 7, false, 2, "one two |thre...", {7, 4}},
        {"", 5, false, 0, "", {0, 0}},
        {"abc", 0, false, 0, "a|b|c", {1, 6}},
    };
    for (const auto& [text, width, cut, maxLines, lines, size] : cases) {
        Typewriter widths;
        TextLayout layout(ReadMarkup(text), widths, {width, cut, false, maxLines, 2, 0, 1.5f});
        EXPECT_EQ(Lines(layout), lines);
        EXPECT_EQ(layout.size, size) << text;
    }
}
