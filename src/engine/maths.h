#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <string>
#include <string_view>

using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Quat = glm::quat;
using Mat4 = glm::mat4;

// The rotation whose front (+z) looks along `way`, upright; `otherwise` when there is no way.
Quat LookRotation(const Vec3& way, const Quat& otherwise);

// Turned in the plane of the screen, counter-clockwise.
inline Quat Turned(float radians) {
    return glm::angleAxis(radians, Vec3(0, 0, 1));
}
// How high something that flies in a bow is after a share of its way: 0 at both ends, 1 in the middle.
constexpr float Bow(float share) {
    return 4 * share * (1 - share);
}

// A colour with parts from 0 to 1; white and opaque unless said otherwise.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;
    bool operator==(const Color&) const = default;
};

// Fields of these types are set by texts: "RRGGBB" or "RRGGBBAA", and numbers separated by commas.
template <class V>
struct FieldTraits;
template <>
struct FieldTraits<Color> {
    static bool Read(std::string_view text, Color& color);
    static std::string Write(const Color& color);
};
bool ReadVector(std::string_view text, float* parts, int count);
template <int N>
struct FieldTraits<glm::vec<N, float>> {
    static bool Read(std::string_view text, glm::vec<N, float>& vector) {
        return ReadVector(text, &vector[0], N);
    }
};

// Reads "RRGGBB" or "RRGGBBAA"; false, and nothing changed, for any other text.
bool ReadColor(std::string_view text, Color& color);
