#pragma once

#include <string_view>

// Without the given characters at both ends; blanks, tabs and line ends unless told otherwise.
constexpr std::string_view Trim(std::string_view text, std::string_view what = " \t\r\n\v\f") {
    const size_t first = text.find_first_not_of(what);
    if (first == text.npos) return {};
    return text.substr(first, text.find_last_not_of(what) - first + 1);
}
