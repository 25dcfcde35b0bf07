#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

// Something wrong in the content: where it stands and why it is refused.
struct ContentFault : std::runtime_error {
    ContentFault(std::string_view file, int line, std::string_view reason)
        : std::runtime_error(std::string(file) + (line > 0 ? ":" + std::to_string(line) : "") + ": " +
                             std::string(reason)) {}
};

// The line (from 1) of a place in a text.
int LineOf(std::string_view text, size_t place);
// The line on which `"key"` first stands in a JSON text, or 0.
int LineOfKey(std::string_view text, std::string_view key);
