#include "engine/stage/model/pose.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <numbers>

namespace {

constexpr float TURN = 2 * std::numbers::pi_v<float>;

float Smooth(float from, float to, float at) {
    return glm::smoothstep(from, to, at);
}

// Up from 0 to 1 and down again, softly.
float Bump(float from, float top, float to, float at) {
    return at < top ? Smooth(from, top, at) : 1 - Smooth(top, to, at);
}

// Wide or flat with the same area.
Vec2 Squash(float amount) {
    return {1 + amount, 1 / (1 + amount)};
}

}  // namespace

Pose Pose::Towards(const Pose& other, float share) const {
    return {glm::mix(offset, other.offset, share), std::lerp(turn, other.turn, share),
            glm::mix(stretch, other.stretch, share), std::lerp(flash, other.flash, share),
            std::lerp(alpha, other.alpha, share)};
}

Affine Pose::GetAffine(float height) const {
    const float angle = -turn / 360 * TURN;
    const Vec2 along(std::cos(angle), std::sin(angle));
    return {along * stretch.x, Vec2(-along.y, along.x) * stretch.y, offset * height};
}

Pose PoseOf(Move move, float share, float strength, float peak) {
    share = std::clamp(share, 0.0f, 1.0f);
    peak = std::clamp(peak, 0.1f, 0.9f);
    const float s = strength;
    Pose pose;
    switch (move) {
        case Move::Still:
            break;
        case Move::Breathe: {
            const float breath = std::sin(share * TURN);
            pose.stretch = {1 - 0.012f * s * breath, 1 + 0.022f * s * breath};
            break;
        }
        case Move::Hover:
            pose.offset.y = (0.1f + 0.035f * std::sin(share * TURN)) * s;
            pose.turn = 2 * s * std::sin(share * TURN + 1);
            break;
        case Move::Hop: {
            const float arc = std::abs(std::sin(share * TURN));
            pose.offset.y = 0.13f * s * arc;
            pose.stretch = Squash(0.07f * s * (1 - 2 * arc));
            pose.turn = 5 * s;
            break;
        }
        case Move::Lunge: {
            const float back = Bump(0, peak * 0.6f, peak, share);
            const float out = Bump(peak * 0.6f, peak, 1, share);
            pose.offset = Vec2(0.42f * out - 0.14f * back, 0.06f * std::sin(out * TURN / 2)) * s;
            pose.turn = (16 * out - 8 * back) * s;
            pose.stretch = Squash((0.1f * out - 0.05f * back) * s);
            break;
        }
        case Move::Raise: {
            const float crouch = Bump(0, peak * 0.35f, peak * 0.7f, share);
            const float up = Bump(peak * 0.4f, peak, 1, share);
            pose.offset.y = 0.16f * s * up;
            pose.stretch = Squash((0.08f * crouch - 0.06f * up) * s);
            pose.flash = 0.35f * s * Bump(peak * 0.5f, peak, std::min(peak + 0.25f, 1.0f), share);
            break;
        }
        case Move::Flinch: {
            const float hit = Bump(0, 0.18f, 1, share);
            pose.offset.x = (-0.13f * hit + 0.025f * std::sin(share * TURN * 4) * (1 - share)) * s;
            pose.turn = -11 * s * hit;
            pose.flash = 0.75f * (1 - Smooth(0, 0.35f, share));
            break;
        }
        case Move::Fall: {
            const float down = Smooth(0.1f, 0.65f, share);
            pose.turn = -82 * down * down;
            pose.offset.y = 0.12f * Bump(0, 0.2f, 0.5f, share);
            pose.flash = 0.6f * (1 - Smooth(0, 0.25f, share));
            pose.alpha = 1 - Smooth(0.7f, 1, share);
            break;
        }
        case Move::Cheer: {
            const float arc = std::abs(std::sin(share * TURN));
            pose.offset.y = 0.2f * s * arc;
            pose.turn = 7 * s * std::sin(share * TURN);
            pose.stretch = Squash(0.06f * s * (1 - 2 * arc));
            break;
        }
        case Move::Offer: {
            const float bow = Bump(0, peak, 1, share);
            pose.offset.x = 0.15f * s * bow;
            pose.turn = 13 * s * bow;
            break;
        }
        case Move::Eat: {
            pose.turn = 9 * s * std::min(Smooth(0, 0.12f, share), 1 - Smooth(0.88f, 1, share));
            pose.stretch = Squash(0.06f * s * std::abs(std::sin(share * TURN * 1.5f)));
            break;
        }
        case Move::Appear: {
            const float up = Smooth(0, 0.7f, share);
            const float over = 0.15f * std::sin(share * TURN) * (1 - share);
            pose.stretch = {up * (1 - over), up * (1 + over)};
            pose.alpha = Smooth(0, 0.3f, share);
            pose.flash = 0.8f * (1 - Smooth(0.2f, 0.8f, share));
            break;
        }
    }
    return pose;
}
