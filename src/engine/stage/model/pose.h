#pragma once

#include "engine/draw/shapes.h"
#include "engine/record/enum_names.h"

// How a standing card is held at a moment. Lengths are shares of the card's height.
struct Pose {
    Vec2 offset{0};  // x: to its front
    float turn = 0;  // degrees, to its front
    Vec2 stretch{1};
    float flash = 0;  // 1: white
    float alpha = 1;

    Pose Towards(const Pose& other, float share) const;
    Affine GetAffine(float height) const;
};

// Wide or flat with the same area.
Vec2 Squash(float amount);

// The small moves that a card can make.
enum class Move {
    Still,
    Breathe,  // loops
    Hover,    // loops: in the air
    Hop,      // loops, see hops.h: on its way
    Lunge,    // to the front and back; hits at the peak
    Raise,    // up and glowing; lets go at the peak
    Flinch,
    Fall,    // tips over, hits the ground at the peak and stays down
    Cheer,   // loops
    Offer,   // bows to the front and holds something out at the peak
    Appear,  // jumps out of the ground and lands at the peak
    Throw,   // swings back and to the front, and lets go at the peak
    Eat,     // leans to the front and bites three times
};
ENUM_NAMES(Move, Still, Breathe, Hover, Hop, Lunge, Raise, Flinch, Fall, Cheer, Offer, Appear, Throw, Eat)

// `share` of the move's length, 0 to 1. `peak` is the share at which it comes to its point.
Pose PoseOf(Move move, float share, float strength = 1, float peak = 0.45f);
