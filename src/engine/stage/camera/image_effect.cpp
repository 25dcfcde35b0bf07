/*
 * Applies the glow and the dark corners in a chain of passes over the whole picture. Bright parts
 * go into a half-size texture, are blurred at quarter size, and are then laid over the source into
 * the target. The three textures in between are kept from call to call and fitted to the source
 * each time.
 */
#include "engine/stage/camera/image_effect.h"

#include "engine/draw/gpu/gpu.h"

COMPONENT(MobilePostProcessing)

namespace {

// With a threshold of 0.8, a brightest channel of 0.9 keeps half its light, and 0.8 or less turns
// black.
constexpr const char* BRIGHT_PARTS = R"(
uniform vec4 threshold;
void main() {
    vec3 light = texture(source, uv).rgb;
    float brightest = max(light.r, max(light.g, light.b));
    color = vec4(light * smoothstep(threshold.x, 1.0, brightest), 1.0);
})";

// Nine points between the pixels: each reads four of them.
constexpr const char* BLUR = R"(
uniform vec4 way;
void main() {
    vec3 sum = texture(source, uv).rgb * 0.227;
    sum += (texture(source, uv + way.xy * 1.385).rgb + texture(source, uv - way.xy * 1.385).rgb) * 0.316;
    sum += (texture(source, uv + way.xy * 3.231).rgb + texture(source, uv - way.xy * 3.231).rgb) * 0.070;
    color = vec4(sum, 1.0);
})";

// Glow fills part of what is missing to white: light 0.8 with glow 0.5 gives 0.9, so it cannot
// exceed 1. At a corner the squared distance is 0.5, times 1.2 is 0.6, so nearly the full shade
// applies.
constexpr const char* TOGETHER = R"(
uniform vec4 strength;
void main() {
    vec3 light = texture(source, uv).rgb;
    vec3 glow = texture(second, uv).rgb * strength.x;
    light += glow * (1.0 - light);
    vec2 away = uv - 0.5;
    color = vec4(light * (1.0 - strength.y * smoothstep(0.18, 0.62, dot(away, away) * 1.2)), 1.0);
})";

}  // namespace

void MobilePostProcessing::Apply(Gpu& gpu, const TextureRef& source, const TextureRef& target) {
    Gpu::FitTarget(half_, source->Width() / 2, source->Height() / 2);
    Gpu::FitTarget(quarter_, source->Width() / 4, source->Height() / 4);
    Gpu::FitTarget(blurred_, source->Width() / 4, source->Height() / 4);
    const Gpu::Value bright[] = {{"threshold", Vec4(threshold)}};
    gpu.Pass(BRIGHT_PARTS, source, nullptr, half_, bright);
    const Gpu::Value across[] = {{"way", Vec4(1.0f / float(quarter_->Width()), 0, 0, 0)}};
    const Gpu::Value upright[] = {{"way", Vec4(0, 1.0f / float(quarter_->Height()), 0, 0)}};
    // Two rounds of across and upright spread the glow wider. The textures swap roles, since a
    // pass cannot read the one it writes. The weights add up to 0.999, which keeps the brightness.
    gpu.Pass(BLUR, half_, nullptr, quarter_, across);
    gpu.Pass(BLUR, quarter_, nullptr, blurred_, upright);
    gpu.Pass(BLUR, blurred_, nullptr, quarter_, across);
    gpu.Pass(BLUR, quarter_, nullptr, blurred_, upright);
    const Gpu::Value strength[] = {{"strength", Vec4(glow, shade, 0, 0)}};
    gpu.Pass(TOGETHER, source, blurred_, target, strength);
}
