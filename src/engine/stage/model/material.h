#pragma once

#include <memory>
#include <string_view>

#include "engine/draw/mesh.h"
#include "engine/maths.h"
#include "engine/record/value_type.h"

// How a card takes its picture: coloured, greyed, as a plain shape or as a ghost of light.
struct Material {
    Color color;
    float plain = 0;  // 1: the colour alone, in the shape of the picture
    float grey = 0;   // 1: no colour of its own left
    bool additive = false;

    Ink GetInk(const Color& tint, float flash = 0) const;
};

using MaterialRef = std::shared_ptr<const Material>;

// Layouts name one: "ghost", "shade", "stone", or a colour.
template <>
struct FieldTraits<MaterialRef> {
    static bool Read(std::string_view text, MaterialRef& material);
};
