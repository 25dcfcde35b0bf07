/*
 * Adds coloured streaks to a camera's picture. Apply keeps only the bright parts, blurs them
 * through a chain of levels, mixes the levels back from coarse to fine and adds the result to the
 * source. Working hands out the textures in between from a list kept from picture to picture;
 * used_ counts them and starts at 0 with each Apply. The controller writes the settings that Apply
 * reads.
 */
#include "battle/effects/shows/sci_fi_flare.h"

#include <algorithm>
#include <array>
#include <span>

#include "engine/draw/gpu/gpu.h"
#include "engine/scene/object.h"

COMPONENT(SciFiFlare)
COMPONENT(flareController)

namespace {

// What is bright enough.
constexpr const char* BRIGHT = R"(
uniform vec4 light;
void main() {
    vec3 seen = texture(source, uv).rgb;
    float brightest = max(seen.r, max(seen.g, seen.b));
    color = vec4(seen * max(brightest - light.y * 0.6, 0.0) / max(brightest, 0.001), 1.0);
})";

// Half as wide: four neighbours in a row.
constexpr const char* DOWN = R"(
uniform vec4 step;
void main() {
    vec3 sum = texture(source, uv - step.xy * 1.5).rgb + texture(source, uv - step.xy * 0.5).rgb;
    sum += texture(source, uv + step.xy * 0.5).rgb + texture(source, uv + step.xy * 1.5).rgb;
    color = vec4(sum * 0.25, 1.0);
})";

// A coarse level over the next finer one.
constexpr const char* UP = R"(
uniform vec4 light;
void main() {
    color = vec4(mix(texture(second, uv).rgb, texture(source, uv).rgb, clamp(light.z * 0.6, 0.0, 0.95)), 1.0);
})";

constexpr const char* TOGETHER = R"(
uniform vec4 light;
uniform vec4 tint;
void main() {
    vec4 seen = texture(second, uv);
    color = vec4(seen.rgb + texture(source, uv).rgb * tint.rgb * light.x * 4.0, seen.a);
})";

}  // namespace

// Widths below 17 give no level, and a width of 33 or less is halved one last time. 240 gives 120,
// 60, 30 and 15; 40 gives 20 and 10.
std::vector<int> SciFiFlare::Levels(int width) {
    constexpr int LEAST = 17, LAST = 33;
    constexpr size_t MOST = 32;
    std::vector<int> widths;
    for (int from = width; width >= LEAST && widths.size() < MOST; from /= 2) {
        widths.push_back(from / 2);
        if (from <= LAST) break;
    }
    return widths;
}

TextureRef SciFiFlare::Working(int width, int height) {
    constexpr std::array<std::array<int, 2>, 4> SIZES{{{160, 90}, {240, 160}, {640, 480}, {1280, 720}}};
    // Modes 1 to 4 give each texture the same fixed size, whatever the caller asks for. 5 takes
    // the size asked for; other values repeat the last size once there is one.
    if (_mode >= 1 && _mode <= 4) {
        width = SIZES[static_cast<size_t>(_mode) - 1][0];
        height = SIZES[static_cast<size_t>(_mode) - 1][1];
    } else if (_mode != 5 && scaleWidth_ > 0) {
        width = scaleWidth_;
        height = scaleHeight_;
    }
    scaleWidth_ = std::max(width, 1);
    scaleHeight_ = std::max(height, 1);
    if (used_ == working_.size()) working_.emplace_back();
    TextureRef& texture = working_[used_++];
    // Apply asks in the same order each time, so a texture is made anew only when the size at its
    // place changes.
    if (!texture || texture->Width() != scaleWidth_ || texture->Height() != scaleHeight_)
        texture = Texture::MakeTarget(scaleWidth_, scaleHeight_, true);
    return texture;
}

void SciFiFlare::Apply(Gpu& gpu, const TextureRef& source, const TextureRef& target) {
    used_ = 0;
    const int width = source->Width(), height = source->Height() / 2;
    const Gpu::Value light[] = {{"light", Vec4(_intensity, _threshold, _length, 0)},
                                {"tint", Vec4(_color.r, _color.g, _color.b, 1)}};
    TextureRef now = Working(width, height);
    gpu.Pass(BRIGHT, source, nullptr, now, std::span(light).first(1));
    std::vector<TextureRef> levels;
    for (int narrow : Levels(width)) {
        const Vec2 pixel = 1.0f / Vec2(now->Width(), now->Height());
        // The step follows the real size of the texture that is read. With both settings at 0 it
        // is one pixel along the row; _yIntense tilts it.
        const Gpu::Value step[] = {{"step", Vec4(pixel * Vec2(1 + _xIntense, _yIntense), 0, 0)}};
        levels.push_back(Working(narrow, height));
        gpu.Pass(DOWN, now, nullptr, levels.back(), step);
        now = levels.back();
    }
    // Of four levels, 3 is mixed into 2, that into 1 and that into 0. One level or none skips the
    // loop, and the last pass takes what is there.
    for (size_t i = levels.size(); i-- > 1;) {
        const TextureRef next = Working(levels[i - 1]->Width(), levels[i - 1]->Height());
        gpu.Pass(UP, now, levels[i - 1], next, std::span(light).first(1));
        now = next;
    }
    gpu.Pass(TOGETHER, now, source, target, light);
}

void flareController::Colors(float color) {
    constexpr float GREEN = 159 / 255.0f;
    const Color colors[] = {{0.55f, 0.55f, 1, 1}, {1, 0, 0, 1}, {0, GREEN, 0, 1}, {1, 1, 1, 1}};
    const int number = static_cast<int>(color);
    // Other numbers leave the colour as it is.
    if (number >= 1 && number <= 4) Set(&SciFiFlare::_color, colors[number - 1]);
}
