#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// Pixels in memory, rows from the top, four bytes each (red, green, blue, alpha; not premultiplied).
struct Image {
    int width = 0;
    int height = 0;
    std::vector<uint8_t> pixels;

    // WebP or PNG. Damaged data reads as an empty image, with the reason in `error`.
    static Image Read(std::string_view file, std::string* error = nullptr);
    // Only the size, from the first bytes.
    static bool ReadSize(std::string_view file, int& width, int& height, std::string* error = nullptr);
    // Nothing shines through any part of it; only WebP files say so.
    static bool IsOpaque(std::string_view file);
    std::string Write() const;  // PNG
    void Premultiply();
    bool IsEmpty() const { return pixels.empty(); }
    const uint8_t* At(int x, int y) const { return &pixels[4 * (size_t(y) * width + x)]; }
};
