#pragma once

#include <cstdint>
#include <vector>

#include "tools/pack/sound/score.h"

// The same noise on every machine, from -1 to 1.
class Noise {
public:
    explicit Noise(uint32_t seed) : state_(seed * 2654435761u + 1) {}
    float operator()() {
        state_ ^= state_ << 13;
        state_ ^= state_ >> 17;
        state_ ^= state_ << 5;
        return float(int32_t(state_)) / 2147483648.0f;
    }

private:
    uint32_t state_;
};

// Adds one note to a part's sound. It starts at a second and is held for `length` seconds.
void PlayNote(const Instrument& instrument, const ScoreNote& note, double start, double length, uint32_t seed,
              std::vector<float>& into);
// The wood around the strings sounds with them.
void AddBody(std::vector<float>& sound, float share);
