#pragma once

#include <charconv>
#include <optional>
#include <string_view>

// The whole number that the text is; none when there is anything else in it.
inline std::optional<int> ReadNumber(std::string_view text) {
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return number;
}
