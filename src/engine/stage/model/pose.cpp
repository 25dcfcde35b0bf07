/*
 * Computes how a card is moved, turned, stretched, flashed and faded at one moment of a move.
 * PoseOf starts from the pose at rest and changes only what the move needs, with no state between
 * calls. Towards blends two such poses, and GetAffine makes a transform of one, in which shares of
 * the card's height become lengths.
 */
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
    // Both halves reach 1 at `top`, so the curve has no jump there. Before `from` and after `to`
    // it is 0, so bumps can be added up without disturbing each other outside their spans.
    return at < top ? Smooth(from, top, at) : 1 - Smooth(top, to, at);
}

}  // namespace

// An amount of 0.25 gives 1.25 wide and 0.8 high. A negative one makes it narrow and tall; it must
// stay above -1, where the height would divide by zero.
Vec2 Squash(float amount) {
    return {1 + amount, 1 / (1 + amount)};
}

// A share of 0 gives this pose, 1 the other. Degrees are blended as plain numbers, not by the
// shortest way round.
Pose Pose::Towards(const Pose& other, float share) const {
    return {glm::mix(offset, other.offset, share), std::lerp(turn, other.turn, share),
            glm::mix(stretch, other.stretch, share), std::lerp(flash, other.flash, share),
            std::lerp(alpha, other.alpha, share)};
}

Affine Pose::GetAffine(float height) const {
    // The minus makes a positive turn tip the top towards +x, the front: at 90 degrees the card's
    // up axis becomes (1, 0).
    const float angle = -turn / 360 * TURN;
    const Vec2 along(std::cos(angle), std::sin(angle));
    return {along * stretch.x, Vec2(-along.y, along.x) * stretch.y, offset * height};
}

Pose PoseOf(Move move, float share, float strength, float peak) {
    share = std::clamp(share, 0.0f, 1.0f);
    // Keeps the divisions by `peak` below finite, and leaves room for a rise before it and a
    // return after it.
    peak = std::clamp(peak, 0.1f, 0.9f);
    const float s = strength;
    Pose pose;
    switch (move) {
        case Move::Still:
            break;
        case Move::Breathe: {
            // The sine is 0 at both ends of the share, so the loop closes without a jump.
            const float breath = std::sin(share * TURN);
            pose.stretch = {1 - 0.012f * s * breath, 1 + 0.022f * s * breath};
            break;
        }
        case Move::Hover:
            pose.offset.y = (0.1f + 0.035f * std::sin(share * TURN)) * s;
            pose.turn = 2 * s * std::sin(share * TURN + 1);
            break;
        case Move::Hop: {
            const float arc = Bow(share);
            pose.offset.y = 0.13f * s * arc;
            // Wide where `arc` is 0, narrow and tall where it is 1.
            pose.stretch = Squash(0.07f * s * (1 - 2 * arc));
            pose.turn = 5 * s;
            break;
        }
        case Move::Lunge: {
            // With a peak of 0.45 it leans back until 0.27, then shoots forward. At 0.45 `back` is
            // 0 again and `out` is 1: 0.42 of its height to the front, with the foot back at
            // height 0 for the hit.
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
            // The glow fades within 0.25 after the peak; the limit of 1 ends it with the move when
            // the peak is late.
            pose.flash = 0.35f * s * Bump(peak * 0.5f, peak, std::min(peak + 0.25f, 1.0f), share);
            break;
        }
        case Move::Flinch: {
            // Ducks, and is up again before the state is over.
            const float hit = Bump(0, 0.12f, 0.65f, share);
            pose.offset.x = -0.08f * s * hit;
            pose.turn = -8 * s * hit;
            pose.stretch = {1 + 0.06f * s * hit, 1 - 0.12f * s * hit};
            pose.flash = 0.6f * (1 - Smooth(0, 0.2f, share));
            break;
        }
        case Move::Fall: {
            // Faster and faster, and a little back from the ground.
            const float down = std::clamp((share / peak - 0.25f) / 0.75f, 0.0f, 1.0f);
            const float back = Bump(peak, 1.15f * peak, 1.3f * peak, share);
            pose.turn = -82 * down * down + 6 * back;
            pose.offset.y = 0.05f * Bow(std::min(share / peak, 1.0f));
            pose.stretch = {1 - 0.07f * back, 1 + 0.04f * back};
            pose.flash = 0.6f * (1 - Smooth(0, 0.25f, share));
            pose.alpha = 1 - Smooth(1.4f * peak, 2.1f * peak, share);
            break;
        }
        case Move::Cheer: {
            // One length holds two jumps, the first leaning to the front and the second to the
            // back.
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
            // The smaller of the two curves holds the lean from 0.12 to 0.88 and lets it go at
            // both ends.
            pose.turn = 9 * s * std::min(Smooth(0, 0.12f, share), 1 - Smooth(0.88f, 1, share));
            // One and a half turns of the sine, without its sign, give the three bites.
            pose.stretch = Squash(0.06f * s * std::abs(std::sin(share * TURN * 1.5f)));
            break;
        }
        case Move::Appear: {
            const float jump = std::min(share / peak, 1.0f);
            const float landed = Bump(0.75f * peak, peak, 1, share);
            pose.offset.y = 0.2f * s * Bow(jump);
            pose.stretch = Squash((0.12f * landed - 0.14f * Bow(jump)) * s);
            pose.flash = 0.5f * (1 - Smooth(0, peak, share));
            break;
        }
        case Move::Throw: {
            const float back = Bump(0, peak * 0.5f, peak, share);
            const float out = Bump(peak * 0.5f, peak, std::min(peak * 4, 1.0f), share);
            pose.offset.x = (0.12f * out - 0.05f * back) * s;
            pose.turn = (14 * out - 10 * back) * s;
            pose.stretch = Squash((0.05f * back - 0.06f * out) * s);
            break;
        }
    }
    return pose;
}
