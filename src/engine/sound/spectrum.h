#pragma once

#include <cstddef>
#include <span>
#include <vector>

enum class SpectrumWindow { Rectangular, Triangle, Hamming, Hanning, Blackman, BlackmanHarris };

// How loud each of `count` frequency bands is, from the lowest up. It takes twice as many samples, for a
// count that is a power of two; what is missing is silence.
std::vector<float> SpectrumOf(std::span<const float> samples, size_t count, SpectrumWindow window);
