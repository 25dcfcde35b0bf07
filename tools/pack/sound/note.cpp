/*
 * Makes the sound of a note by adding sine tones, filtered noise and a short touch to a part's
 * samples. PlayNote looks at pitch and loudness once in a block of 32 samples, and tones and noise
 * slide to the new loudness within it. It adds to what is there and only ever lengthens the
 * buffer, so notes may overlap and come in any order. AddBody works on a whole part and belongs
 * after its last note.
 */
#include "tools/pack/sound/note.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "tools/pack/sound/rate.h"

namespace {

constexpr double TURN = 2 * std::numbers::pi;
constexpr int BLOCK = 32;  // samples between two looks at pitch and loudness
constexpr double BLOCK_TIME = double(BLOCK) / SOUND_RATE;
constexpr float SILENT = 0.0006f;

using Four = float __attribute__((vector_size(16)));

// Four tones that turn by one complex product per sample.
struct Tones {
    Four ratio = {}, fading = {};
    // x is the sine and y the negative cosine: x starts at 0, so a note begins without a jump.
    Four x = {}, y = {-1, -1, -1, -1}, stepX = {1, 1, 1, 1}, stepY = {};
    Four top = {};    // how loud they would be without the note's own rise and fall
    Four level = {};  // how loud they are

    // Changes how far the tones turn per sample but not where they stand, so a glide does not
    // click. A tone from 19845 Hz on, close to where pitches fold back, gets a top of 0 and stays
    // silent for the rest of the note, even if the pitch falls again.
    void SetPitch(double hertz) {
        for (int i = 0; i < 4; ++i) {
            const double pitch = hertz * double(ratio[i]);
            const double angle = pitch < SOUND_RATE * 0.45 ? TURN * pitch / SOUND_RATE : 0;
            stepX[i] = float(std::cos(angle));
            stepY[i] = float(std::sin(angle));
            if (angle == 0) top[i] = 0;
        }
    }
    void Play(float loudness, Four* into) {
        const Four change = (top * loudness - level) / BLOCK;
        for (int s = 0; s < BLOCK; ++s) {
            const Four next = x * stepX - y * stepY;
            y = x * stepY + y * stepX;
            x = next;
            level += change;
            into[s] += x * level;
        }
        top *= fading;
    }
};

// Soft notes are darker.
std::vector<Tones> TonesOf(const Instrument& instrument, float loudness) {
    std::vector<Tones> all((instrument.partials.size() + 3) / 4);
    for (size_t i = 0; i < instrument.partials.size(); ++i) {
        const auto& [ratio, level, fading] = instrument.partials[i];
        Tones& tones = all[i / 4];
        tones.ratio[i % 4] = ratio;
        // The exponent grows with each octave above the pitch: at loudness 0.55 a partial of ratio
        // 2 keeps 0.76 of its level, one of ratio 4 only 0.58. At loudness 1 nothing changes.
        tones.top[i % 4] = level * std::pow(loudness, 0.45f * std::log2(std::max(ratio, 1.0f)));
        tones.fading[i % 4] =
            instrument.decay > 0 ? float(std::exp(-BLOCK_TIME / instrument.decay * fading)) : 1;
    }
    return all;
}

// Lets through what lies around one pitch.
class BandFilter {
public:
    BandFilter(double hertz, float damping) : damping_(damping) { SetPitch(hertz); }
    void SetPitch(double hertz) {
        // The cap of 6300 Hz keeps the step below 0.87, as this kind of filter runs away when its
        // step is too large.
        step_ = float(2 * std::sin(TURN / 2 * std::min(hertz, SOUND_RATE / 7.0) / SOUND_RATE));
    }
    float Run(float in) {
        const float high = in - low_ - damping_ * band_;
        band_ += step_ * high;
        low_ += step_ * band_;
        return band_;
    }

private:
    float damping_, step_ = 0, low_ = 0, band_ = 0;
};

// Noise that comes in grains of different strength where it crackles.
class Rush {
public:
    Rush(uint32_t seed, bool grains) : noise_(seed), grains_(grains) {}
    float operator()() {
        if (!grains_) return noise_();
        constexpr int GRAIN = SOUND_RATE * 7 / 10000;
        if (at_++ % GRAIN == 0) {
            const float chance = std::abs(noise_());
            // Many grains are faint and a few stand out: a chance of 0.5 gives 0.19, one of 0.9
            // gives 1.97.
            strength_ = 3 * chance * chance * chance * chance;
        }
        return noise_() * strength_;
    }

private:
    Noise noise_;
    bool grains_;
    int at_ = 0;
    float strength_ = 0;
};

void PlayTouch(const Instrument& instrument, float loudness, size_t at, uint32_t seed,
               std::vector<float>& into) {
    constexpr size_t LENGTH = SOUND_RATE * 12 / 1000;
    if (into.size() < at + LENGTH) into.resize(at + LENGTH);
    // The inverted seed gives the touch other noise than Rush makes for the same note.
    Noise noise(~seed);
    BandFilter filter(instrument.touchPitch, 0.7f);
    for (size_t i = 0; i < LENGTH; ++i) {
        const float left = 1 - float(i) / LENGTH;
        into[at + i] += filter.Run(noise()) * instrument.touch * loudness * left * left;
    }
}

double Hertz(double halfTones) {
    return 440 * std::exp2((halfTones - 69) / 12);
}

}  // namespace

void PlayNote(const Instrument& instrument, const ScoreNote& note, double start, double length, uint32_t seed,
              std::vector<float>& into) {
    size_t at = size_t(start * SOUND_RATE);
    if (instrument.touch > 0) PlayTouch(instrument, note.loudness, at, seed, into);
    std::vector<Tones> tones = TonesOf(instrument, note.loudness);
    Rush rush(seed, instrument.grains);
    const float damping = 0.05f + 1.4f * instrument.noiseWidth;
    BandFilter filters[] = {{0, damping}, {0, damping}};
    float noise = 0;
    double lastPitch = -1;
    for (double time = 0;; time += BLOCK_TIME) {
        // The glide ends with the length, and the release stays on its last pitch. The length must
        // be above 0.
        double pitch = note.from + (note.to - note.from) * std::min(1.0, time / length);
        if (instrument.drop != 0) pitch += instrument.drop * std::exp(-time / instrument.dropTime);
        pitch += instrument.vibrato * std::min(1.0, time * 2) * std::sin(TURN * 5.2 * time);

        const double next = time + BLOCK_TIME;
        // Taken at the block's end, as that is where tones and noise slide to.
        double loudness = note.loudness * std::min(1.0, next / instrument.attack);
        if (next > length) loudness *= std::exp(-(next - length) / instrument.release);
        const double left = instrument.decay > 0 ? std::exp(-next / instrument.decay) : 1;
        // The tones fade by themselves, so left follows the decay for this check and for the
        // noise. The attack must be over, as a note is just as quiet while it starts. Without
        // decay, a note of loudness 1 and release 0.15 stops about 1.1 seconds after its length.
        if (time > instrument.attack && loudness * left < SILENT) break;

        if (pitch != lastPitch) {
            lastPitch = pitch;
            for (Tones& some : tones) some.SetPitch(Hertz(pitch));
            // The noise lies three octaves above the note: at 3520 Hz for 440.
            for (BandFilter& filter : filters) filter.SetPitch(Hertz(pitch) * 8);
        }
        if (into.size() < at + BLOCK) into.resize(at + BLOCK);
        Four sound[BLOCK] = {};
        for (Tones& some : tones) some.Play(float(loudness), sound);
        for (int s = 0; s < BLOCK; ++s) into[at + s] += sound[s][0] + sound[s][1] + sound[s][2] + sound[s][3];
        if (instrument.noise > 0) {
            const float change = (float(loudness * left) * instrument.noise - noise) / BLOCK;
            for (int s = 0; s < BLOCK; ++s)
                into[at + s] += filters[1].Run(filters[0].Run(rush()) * damping) * (noise += change);
        }
        at += BLOCK;
    }
}

void AddBody(std::vector<float>& sound, float share) {
    constexpr float DAMPING = 0.14f;
    BandFilter parts[] = {{196, DAMPING}, {415, DAMPING}, {880, DAMPING}, {1730, DAMPING}};
    for (float& sample : sound) {
        float wood = 0;
        for (BandFilter& part : parts) wood += part.Run(sample);
        // Each filter lifts its own pitch by about 1 / DAMPING; the factor takes that back, so
        // share alone sets how much wood is added.
        sample += share * DAMPING * wood;
    }
}
