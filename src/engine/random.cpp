/*
 * Draws chance from two generators: both Range overloads share Source, which Seed restarts, while
 * InSphere keeps one with a fixed start, untouched by Seed.
 */
#include "engine/random.h"

#include <random>

namespace {

std::mt19937_64& Source() {
    static std::mt19937_64 source{std::random_device()()};
    return source;
}

}  // namespace

namespace Random {

void Seed(uint64_t seed) {
    Source().seed(seed);
}

int Range(int from, int to) {
    if (to < from) std::swap(from, to);
    // Subtracted in 64 bits, because the distance can exceed an int.
    uint64_t width = static_cast<uint64_t>(static_cast<int64_t>(to) - from);
    // The upper half of the product: every number is equally likely to within 1 in 2^32.
    uint64_t chance = (Source()() >> 32) * width >> 32;
    return static_cast<int>(from + static_cast<int64_t>(chance));
}

float Range(float from, float to) {
    // 24 random bits divided by their largest value, so both ends can come up.
    float part = static_cast<float>(Source()() >> 40) / 0xFFFFFF;
    return from + (to - from) * part;
}

Vec3 InSphere() {
    static std::minstd_rand source;
    std::uniform_real_distribution<float> side(-1, 1);
    while (true) {
        const Vec3 point(side(source), side(source), side(source));
        // Points of the cube outside the sphere are drawn again, which keeps the spread even.
        if (glm::dot(point, point) <= 1) return point;
    }
}

}  // namespace Random
