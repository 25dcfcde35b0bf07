#include "engine/maths.h"

#include <charconv>
#include <cstdint>

bool ReadColor(std::string_view text, Color& color) {
    if (text.size() != 6 && text.size() != 8) return false;
    uint32_t bits = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), bits, 16);
    if (error != std::errc() || end != text.data() + text.size()) return false;
    if (text.size() == 6) bits = bits << 8 | 0xFF;
    auto part = [bits](int shift) { return static_cast<float>(bits >> shift & 0xFF) / 255.0f; };
    color = {part(24), part(16), part(8), part(0)};
    return true;
}
