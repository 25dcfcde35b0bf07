/*
 * Turns texts into colours and vectors, colours into digits, and a direction into a rotation. The
 * readers parse into locals and write the result after the whole text has passed, so a refused
 * text changes nothing. Digits are tried before palette names.
 */
#include "engine/maths.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdint>

#include "engine/palette.h"

bool FieldTraits<Color>::Read(std::string_view text, Color& color) {
    return ReadColor(text, color) || ReadNamedColor(text, color);
}

std::string FieldTraits<Color>::Write(const Color& color) {
    static constexpr char DIGITS[] = "0123456789ABCDEF";
    std::string text;
    for (float part : {color.r, color.g, color.b, color.a}) {
        // Clamping keeps both indexes within DIGITS; adding 0.5 rounds, so a part of 0.5 becomes
        // 128 and is written 80.
        const int byte = static_cast<int>(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f);
        text += {DIGITS[byte >> 4], DIGITS[byte & 15]};
    }
    return text;
}

// `count` may be 4 at most, the size of `read`. Spaces may stand before a number, not after it:
// "1, 2" passes, "1 ,2" fails.
bool ReadVector(std::string_view text, float* parts, int count) {
    float read[4];
    for (int i = 0; i < count; ++i) {
        while (text.starts_with(' ')) text.remove_prefix(1);
        auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), read[i]);
        // from_chars also accepts "inf" and "nan".
        if (error != std::errc() || !std::isfinite(read[i])) return false;
        text.remove_prefix(static_cast<size_t>(end - text.data()));
        if (i + 1 == count) break;
        if (!text.starts_with(',')) return false;
        text.remove_prefix(1);
    }
    if (!text.empty()) return false;
    std::copy_n(read, count, parts);
    return true;
}

Quat LookRotation(const Vec3& way, const Quat& otherwise) {
    float length = glm::length(way);
    if (length < 1e-6f) return otherwise;
    // Within about 2.6 degrees of vertical, y as the up direction would be nearly parallel to the
    // way, so z takes over.
    bool steep = std::abs(way.y) > 0.999f * length;
    return glm::quatLookAtLH(way / length, steep ? Vec3(0, 0, 1) : Vec3(0, 1, 0));
}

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
