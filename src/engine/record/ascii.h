/*
 * Compares and trims views without allocating; both comparisons pass each character through
 * LowerAscii first.
 */
#pragma once

#include <algorithm>
#include <string_view>

// Names in code and data are plain ASCII; these ignore the letter case of ASCII letters only.
constexpr char LowerAscii(char c) {
    return c >= 'A' && c <= 'Z' ? static_cast<char>(c + ('a' - 'A')) : c;
}

constexpr bool SameIgnoringCase(std::string_view a, std::string_view b) {
    // Both ends are given, so texts of different length are unequal and nothing is read past the
    // shorter one.
    return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                      [](char x, char y) { return LowerAscii(x) == LowerAscii(y); });
}

constexpr bool LessIgnoringCase(std::string_view a, std::string_view b) {
    return std::lexicographical_compare(a.begin(), a.end(), b.begin(), b.end(),
                                        [](char x, char y) { return LowerAscii(x) < LowerAscii(y); });
}

constexpr std::string_view Trimmed(std::string_view text) {
    const char* blanks = " \t\r\n";
    size_t first = text.find_first_not_of(blanks);
    // A text of blanks alone ends here; substr would throw for npos.
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}
