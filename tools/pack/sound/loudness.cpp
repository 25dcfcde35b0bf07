/*
 * Measures how loud a stereo sound seems, from its filtered power. Add sends each sample through
 * the two filters of its side and gathers the power of both sides in steps of a fiftieth of a
 * second. Moments slides a window over these steps, and Mean and Loudest turn its powers into a
 * level. Filters and counters live on between calls of Add, so samples must come in order.
 */
#include "tools/pack/sound/loudness.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "tools/pack/sound/rate.h"

namespace {

constexpr float SILENCE = -70;
constexpr int STEPS = 50;                                // a second
// 2 * 882 = 1764 samples, so a step holds whole pairs.
constexpr size_t STEP = 2 * size_t(SOUND_RATE / STEPS);  // samples

float ToLoudness(double power) {
    return power > 0 ? static_cast<float>(-0.691 + 10 * std::log10(power)) : SILENCE;
}

// Of the moments that are louder than a limit.
double MeanPower(const std::vector<double>& moments, float limit) {
    double sum = 0, count = 0;
    for (double power : moments)
        if (ToLoudness(power) > limit) sum += power, ++count;
    return count > 0 ? sum / count : 0;
}

}  // namespace

double LoudnessMeter::Filter::Run(double in) {
    const double out = b0 * in + held1;
    held1 = b1 * in - a1 * out + held2;
    held2 = b2 * in - a2 * out;
    return out;
}

// The head reflects what is high...
LoudnessMeter::Filter LoudnessMeter::Head() {
    constexpr double PITCH = 1681.974450955533, QUALITY = 0.7071752369554196, GAIN = 3.999843853973347;
    const double k = std::tan(std::numbers::pi * PITCH / SOUND_RATE), high = std::pow(10, GAIN / 20),
                 middle = std::pow(high, 0.4996667741545416), a0 = 1 + k / QUALITY + k * k;
    return {(high + middle * k / QUALITY + k * k) / a0, 2 * (k * k - high) / a0,
            (high - middle * k / QUALITY + k * k) / a0, 2 * (k * k - 1) / a0, (1 - k / QUALITY + k * k) / a0};
}
// ... and the ear hardly hears what is very low.
LoudnessMeter::Filter LoudnessMeter::Ear() {
    constexpr double PITCH = 38.13547087602444, QUALITY = 0.5003270373238773;
    const double k = std::tan(std::numbers::pi * PITCH / SOUND_RATE), a0 = 1 + k / QUALITY + k * k;
    return {1, -2, 1, 2 * (k * k - 1) / a0, (1 - k / QUALITY + k * k) / a0};
}

void LoudnessMeter::Add(std::span<const float> samples) {
    for (const float sample : samples) {
        Side& side = sides_[count_ % 2];
        const double heard = side.ear.Run(side.head.Run(sample));
        if (count_++ % STEP == 0) steps_.push_back(0);
        steps_.back() += heard * heard / (STEP / 2);
    }
}

std::vector<double> LoudnessMeter::Moments(float seconds) const {
    const auto length = static_cast<size_t>(std::lround(seconds * STEPS));
    std::vector<double> moments;
    double sum = 0;
    // Runs for at least one full length, so a shorter sound still gives one moment, filled up with
    // silence. 0.4 seconds are 20 steps, and each step from the 20th on ends a moment.
    for (size_t i = 0; i < std::max(steps_.size(), length); ++i) {
        if (i < steps_.size()) sum += steps_[i];
        if (i >= length) sum -= steps_[i - length];
        // Rounding in the subtraction may leave a little less than zero.
        if (i + 1 >= length) moments.push_back(std::max(sum, 0.0) / double(length));
    }
    return moments;
}

float LoudnessMeter::Mean() const {
    const std::vector<double> moments = Moments(0.4f);
    // The inner mean leaves out silence, the outer one also what is 10 softer than that: after an
    // inner mean of -20 only moments above -30 count.
    return ToLoudness(MeanPower(moments, ToLoudness(MeanPower(moments, SILENCE)) - 10));
}

float LoudnessMeter::Loudest(float seconds) const {
    return ToLoudness(std::ranges::max(Moments(seconds)));
}
