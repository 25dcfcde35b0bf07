#pragma once

#include <numeric>
#include <string>
#include <string_view>

// The photograph of a player whose looks are not known (atlas Desk), everywhere the same for a name.
inline std::string PhotoOf(std::string_view name) {
    constexpr unsigned PHOTOS = 16;
    const unsigned hash = std::accumulate(name.begin(), name.end(), 0u, [](unsigned all, char letter) {
        return all * 31 + static_cast<unsigned char>(letter);
    });
    return "shot_" + std::to_string(hash % PHOTOS + 1);
}
