/*
 * Measures how strong the frequencies in a stretch of sound are. The samples are weighted by a
 * window, taken through a Fourier transform, and the sizes of the lower half of the result become
 * the bands.
 */
#include "engine/sound/spectrum.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <complex>
#include <numbers>

namespace {

using Complex = std::complex<float>;

// `x` runs from 0 at the first sample to 1 at the last. Triangle, for example, rises from 0 to 1
// at x = 0.5 and falls again.
float WindowAt(SpectrumWindow window, float x) {
    const float turn = 2 * std::numbers::pi_v<float> * x;
    switch (window) {
        case SpectrumWindow::Rectangular:
            return 1;
        case SpectrumWindow::Triangle:
            return 1 - std::abs(2 * x - 1);
        case SpectrumWindow::Hamming:
            return 0.54f - 0.46f * std::cos(turn);
        case SpectrumWindow::Hanning:
            return 0.5f - 0.5f * std::cos(turn);
        case SpectrumWindow::Blackman:
            return 0.42f - 0.5f * std::cos(turn) + 0.08f * std::cos(2 * turn);
        case SpectrumWindow::BlackmanHarris:
            return 0.35875f - 0.48829f * std::cos(turn) + 0.14128f * std::cos(2 * turn) -
                   0.01168f * std::cos(3 * turn);
    }
    return 1;
}

// Fast Fourier transform in place; the size is a power of two.
void Transform(std::vector<Complex>& values) {
    const size_t count = values.size();
    // Sorts the values by their index with its bits reversed, as the merging below expects. `j`
    // counts from the highest bit down: for 8 values it goes 4, 2, 6, 1, 5, 3, 7. The test i < j
    // swaps each pair once and not back again.
    for (size_t i = 1, j = 0; i < count; ++i) {
        size_t bit = count >> 1;
        for (; j & bit; bit >>= 1) j ^= bit;
        j ^= bit;
        if (i < j) std::swap(values[i], values[j]);
    }
    // Each round merges neighbouring transforms of half the length into one, until a single one is
    // left. The upper half must be written first, as it needs the old values[i].
    for (size_t length = 2; length <= count; length *= 2) {
        const Complex step = std::polar(1.0f, -2 * std::numbers::pi_v<float> / float(length));
        for (size_t start = 0; start < count; start += length) {
            Complex turn = 1;
            for (size_t i = start; i < start + length / 2; ++i, turn *= step) {
                const Complex odd = values[i + length / 2] * turn;
                values[i + length / 2] = values[i] - odd;
                values[i] += odd;
            }
        }
    }
}

}  // namespace

std::vector<float> SpectrumOf(std::span<const float> samples, size_t count, SpectrumWindow window) {
    // Rounded up to a power of two for Transform: 512 bands take 1024 samples, and so do 300.
    // Values beyond the given samples stay 0.
    const size_t size = 2 * std::bit_ceil(count);
    std::vector<Complex> values(size);
    for (size_t i = 0; i < std::min(size, samples.size()); ++i)
        values[i] = samples[i] * WindowAt(window, float(i) / float(size - 1));
    Transform(values);
    std::vector<float> bands(count);
    // For real samples the upper half only mirrors the lower one, so it is not read. With the
    // factor 2 / size, a full sine that falls exactly on a band gives 1 under the rectangular
    // window.
    for (size_t i = 0; i < count; ++i) bands[i] = std::abs(values[i * (size / 2) / count]) * 2 / float(size);
    return bands;
}
