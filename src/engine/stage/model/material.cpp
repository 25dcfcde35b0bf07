/*
 * Mixes a material with a card's tint and flash into ink, and reads materials from a layout's
 * text.
 */
#include "engine/stage/model/material.h"

#include <algorithm>

Ink Material::GetInk(const Color& tint, float flash) const {
    Ink ink({color.r * tint.r, color.g * tint.g, color.b * tint.b, color.a * tint.a}, additive);
    // The stronger of both counts, not their sum. Clamped, as more than 1 would not fit into the
    // byte; 0.5 becomes 127.
    ink.plain = static_cast<uint8_t>(std::clamp(std::max(plain, flash), 0.0f, 1.0f) * 255);
    ink.grey = static_cast<uint8_t>(std::clamp(grey, 0.0f, 1.0f) * 255);
    return ink;
}

bool FieldTraits<MaterialRef>::Read(std::string_view text, MaterialRef& material) {
    // Made once and shared by all who name them.
    static const struct {
        std::string_view name;
        MaterialRef material;
    } NAMED[] = {
        {"ghost", std::make_shared<Material>(Material{{0.45f, 0.75f, 1, 0.8f}, 0.1f, 0.85f, true})},
        {"shade", std::make_shared<Material>(Material{{0.05f, 0.06f, 0.12f, 0.9f}, 1, 0, false})},
        {"stone", std::make_shared<Material>(Material{{0.8f, 0.82f, 0.88f, 1}, 0, 1, false})},
    };
    for (const auto& known : NAMED)
        if (known.name == text) {
            material = known.material;
            return true;
        }
    Material own;
    // On failure `material` keeps what it had.
    if (!ReadColor(text, own.color)) return false;
    material = std::make_shared<Material>(own);
    return true;
}
