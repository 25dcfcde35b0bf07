#pragma once

#include <string>
#include <string_view>

// Every occurrence of `what`, which is not empty, becomes `by`.
inline void ReplaceAll(std::string& text, std::string_view what, std::string_view by) {
    for (size_t at = 0; (at = text.find(what, at)) != std::string::npos; at += by.size())
        text.replace(at, what.size(), by);
}
