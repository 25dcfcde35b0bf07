#include "tools/pack/sound/loudness.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "tools/pack/sound/player.h"

namespace {

constexpr float SILENCE = -70;

struct Filter {
    double b0, b1, b2, a1, a2;
    double held1 = 0, held2 = 0;

    double Run(double in) {
        const double out = b0 * in + held1;
        held1 = b1 * in - a1 * out + held2;
        held2 = b2 * in - a2 * out;
        return out;
    }
};

// The head reflects what is high...
Filter Head() {
    constexpr double PITCH = 1681.974450955533, QUALITY = 0.7071752369554196, GAIN = 3.999843853973347;
    const double k = std::tan(std::numbers::pi * PITCH / SOUND_RATE), high = std::pow(10, GAIN / 20),
                 middle = std::pow(high, 0.4996667741545416), a0 = 1 + k / QUALITY + k * k;
    return {(high + middle * k / QUALITY + k * k) / a0, 2 * (k * k - high) / a0,
            (high - middle * k / QUALITY + k * k) / a0, 2 * (k * k - 1) / a0, (1 - k / QUALITY + k * k) / a0};
}
// ... and the ear hardly hears what is very low.
Filter Ear() {
    constexpr double PITCH = 38.13547087602444, QUALITY = 0.5003270373238773;
    const double k = std::tan(std::numbers::pi * PITCH / SOUND_RATE), a0 = 1 + k / QUALITY + k * k;
    return {1, -2, 1, 2 * (k * k - 1) / a0, (1 - k / QUALITY + k * k) / a0};
}

float ToLoudness(double power) {
    return power > 0 ? static_cast<float>(-0.691 + 10 * std::log10(power)) : SILENCE;
}

// Of the blocks that are louder than a limit.
double MeanPower(const std::vector<double>& blocks, float limit) {
    double sum = 0, count = 0;
    for (double power : blocks)
        if (ToLoudness(power) > limit) sum += power, ++count;
    return count > 0 ? sum / count : 0;
}

}  // namespace

Loudness MeasureLoudness(const std::vector<float>& samples) {
    constexpr size_t STEP = SOUND_RATE / 10, STEPS = 4;  // a block has four steps
    std::vector<double> steps(std::max(STEPS, (samples.size() / 2 + STEP - 1) / STEP));
    for (size_t side = 0; side < 2; ++side) {
        Filter head = Head(), ear = Ear();
        for (size_t i = side; i < samples.size(); i += 2) {
            const double heard = ear.Run(head.Run(samples[i]));
            steps[i / 2 / STEP] += heard * heard / (STEP * STEPS);
        }
    }
    std::vector<double> blocks;
    for (size_t i = 0; i + STEPS <= steps.size(); ++i)
        blocks.push_back(steps[i] + steps[i + 1] + steps[i + 2] + steps[i + 3]);
    const float whole = ToLoudness(MeanPower(blocks, SILENCE));
    return {ToLoudness(MeanPower(blocks, whole - 10)), ToLoudness(std::ranges::max(blocks))};
}
