#pragma once

#include "engine/draw/shapes.h"

// What something looks like behind a sheet of one colour: each part of it is painted so at once, where a
// sheet before it would paint the whole screen again.
struct Veil {
    Vec3 light{0};   // that is added where it is opaque
    float rest = 1;  // of its own colour

    Veil() = default;
    Veil(const Color& sheet) : light(Vec3(sheet.r, sheet.g, sheet.b) * sheet.a), rest(1 - sheet.a) {}
    bool IsNone() const { return rest == 1; }
    // Behind that one, too.
    Veil Behind(const Veil& other) const {
        Veil both;
        both.light = light * other.rest + other.light;
        both.rest = rest * other.rest;
        return both;
    }
    bool operator==(const Veil&) const = default;
};
