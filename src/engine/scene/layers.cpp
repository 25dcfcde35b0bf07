/*
 * Turns layer names into numbers and lists of names into bit masks, over one table that grows with
 * each new name.
 */
#include "engine/scene/layers.h"

#include <charconv>
#include <string>
#include <vector>

namespace {

constexpr int COUNT = 32;

}  // namespace

int Layers::Number(std::string_view name) {
    static std::vector<std::string> names{"Default", "UI", "MiniMap"};
    int number = 0;
    auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), number);
    // Only a text that is a number to its end counts: "7" gives 7, "40" gives DEFAULT, and "7a"
    // goes on as a name.
    if (error == std::errc() && end == name.data() + name.size())
        return number >= 0 && number < COUNT ? number : DEFAULT;
    for (size_t i = 0; i < names.size(); ++i)
        if (names[i] == name) return static_cast<int>(i);
    if (name.empty() || names.size() == COUNT) return DEFAULT;
    names.emplace_back(name);
    return static_cast<int>(names.size()) - 1;
}

uint32_t Layers::Mask(std::string_view names) {
    uint32_t mask = 0;
    // Entries take effect from left to right: "All,-UI" leaves out bit 1, but "-UI,All" sets every
    // bit.
    while (!names.empty()) {
        size_t comma = names.find(',');
        std::string_view name = names.substr(0, comma);
        names = comma == names.npos ? "" : names.substr(comma + 1);
        if (name == "All")
            mask = ~0u;
        else if (name.starts_with('-'))
            mask &= ~(1u << Number(name.substr(1)));
        else if (name != "None")
            mask |= 1u << Number(name);
    }
    return mask;
}
