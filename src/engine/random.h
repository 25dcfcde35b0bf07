#pragma once

#include <cstdint>

#include "engine/maths.h"

// The engine's source of chance, for looks and wandering. Rules of battle that must be repeatable have a
// generator of their own.
namespace Random {

// From here on the same numbers come in every run. Without it each run differs.
void Seed(uint64_t seed);
// A whole number from `from` up to, but without, `to`; equal ends give `from`.
int Range(int from, int to);
// A number between both ends.
float Range(float from, float to);
// Evenly spread in a sphere of radius 1 around 0. Only looks need it, so it takes no number from the others.
Vec3 InSphere();

}  // namespace Random
