#include "tools/pack/sound/player.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "tools/pack/fault.h"
#include "tools/pack/sound/loudness.h"
#include "tools/pack/sound/ogg.h"

namespace {

constexpr double TURN = 2 * std::numbers::pi;
constexpr int BLOCK = 32;  // samples between two looks at pitch and loudness
constexpr float SILENT = 0.0006f;
constexpr float MUSIC = -22, EFFECT = -17;  // as loud as a blow

// The same noise on every machine.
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

// A tone that turns by one complex product per sample.
struct Oscillator {
    float level, fading, ratio;
    double x = 0, y = -1;
    double stepX = 1, stepY = 0;

    void SetPitch(double hertz) {
        const double angle = hertz * ratio < SOUND_RATE * 0.45 ? TURN * hertz * ratio / SOUND_RATE : 0;
        stepX = std::cos(angle);
        stepY = std::sin(angle);
    }
    float Next() {
        const double nextX = x * stepX - y * stepY;
        y = x * stepY + y * stepX;
        x = nextX;
        return float(x);
    }
};

// Lets through what lies around one pitch.
struct BandFilter {
    float low = 0, band = 0;
    float Run(float in, float step, float damping) {
        const float high = in - low - damping * band;
        band += step * high;
        low += step * band;
        return band;
    }
};

double Hertz(double halfTones) {
    return 440 * std::exp2((halfTones - 69) / 12);
}

// Adds one note to a part's sound.
void PlayNote(const Instrument& instrument, const ScoreNote& note, double beat, uint32_t seed,
              std::vector<float>& into) {
    const double length = note.length * beat;
    size_t at = size_t(note.start * beat * SOUND_RATE);
    std::vector<Oscillator> tones;
    for (const Instrument::Partial& partial : instrument.partials)
        tones.push_back({partial.level, partial.fading, partial.ratio});
    Noise noise(seed);
    BandFilter filter;
    const float damping = 0.05f + 1.4f * instrument.noiseWidth;

    std::vector<float> levels(tones.size() + 1, 0);
    for (double time = 0;; time += double(BLOCK) / SOUND_RATE) {
        const double share = std::min(1.0, time / length);
        double pitch = note.from + (note.to - note.from) * share;
        pitch += instrument.drop * std::exp(-time / instrument.dropTime);
        pitch += instrument.vibrato * std::min(1.0, time * 2) * std::sin(TURN * 5.2 * time);
        const double hertz = Hertz(pitch);

        const double next = time + double(BLOCK) / SOUND_RATE;
        double loudness = note.loudness * std::min(1.0, next / instrument.attack);
        if (next > length) loudness *= std::exp(-(next - length) / instrument.release);
        const double fading = instrument.decay > 0 ? next / instrument.decay : 0;
        if (time > instrument.attack && loudness * std::exp(-fading) < SILENT) break;

        if (into.size() < at + BLOCK) into.resize(at + BLOCK);
        for (size_t i = 0; i < tones.size(); ++i) {
            Oscillator& tone = tones[i];
            tone.SetPitch(hertz);
            const float target = float(loudness * tone.level * std::exp(-fading * tone.fading));
            const float step = (target - levels[i]) / BLOCK;
            for (int s = 0; s < BLOCK; ++s) into[at + s] += tone.Next() * (levels[i] += step);
        }
        if (instrument.noise > 0) {
            const float target = float(loudness * instrument.noise * std::exp(-fading));
            const float step = (target - levels.back()) / BLOCK;
            const float tuning =
                float(2 * std::sin(TURN / 2 * std::min(hertz * 8, SOUND_RATE / 7.0) / SOUND_RATE));
            for (int s = 0; s < BLOCK; ++s)
                into[at + s] += filter.Run(noise(), tuning, damping) * (levels.back() += step);
        }
        at += BLOCK;
    }
}

// The sound of a room: several delays that feed themselves.
class Room {
public:
    explicit Room(int shift) {
        constexpr int LENGTHS[] = {1557, 1617, 1491, 1422, 1277, 1356};
        for (int length : LENGTHS) delays_.push_back({std::vector<float>(size_t(length + shift)), 0, 0});
        for (int length : {225, 556}) spread_.push_back({std::vector<float>(size_t(length + shift)), 0, 0});
    }
    float Run(float in) {
        float out = 0;
        for (Delay& delay : delays_) {
            float& slot = delay.line[delay.at];
            out += slot;
            delay.soft = slot * 0.7f + delay.soft * 0.3f;
            slot = in + delay.soft * 0.83f;
            delay.at = (delay.at + 1) % delay.line.size();
        }
        for (Delay& delay : spread_) {
            float& slot = delay.line[delay.at];
            const float held = slot;
            slot = out + held * 0.5f;
            out = held - out;
            delay.at = (delay.at + 1) % delay.line.size();
        }
        return out * 0.08f;
    }

private:
    struct Delay {
        std::vector<float> line;
        size_t at;
        float soft;
    };
    std::vector<Delay> delays_;
    std::vector<Delay> spread_;
};

// What rings on after the loop's end sounds at its start.
void CloseLoop(PlayedScore& played) {
    const size_t end = 2 * size_t(played.loopEnd), start = 2 * size_t(played.loopStart);
    for (size_t i = end; i < played.samples.size() && start + (i - end) < end; ++i)
        played.samples[start + (i - end)] += played.samples[i];
    played.samples.resize(end);
}

// What is loud for a moment only must not go over full scale.
void Level(PlayedScore& played, float level) {
    constexpr float HIGHEST_PEAK = 0.8f;
    const LoudnessMeter meter(played.samples);
    const float missing = level - (played.loopStart < 0 ? meter.Loudest(0.1f) : meter.Mean());
    float peak = 0;
    for (float sample : played.samples) peak = std::max(peak, std::abs(sample));
    if (peak == 0) return;
    const float gain = std::min(std::pow(10.0f, missing / 20), HIGHEST_PEAK / peak);
    for (float& sample : played.samples) sample *= gain;
}

// Ends a sound where nothing can be heard any more: a voice is free again sooner.
void CutSilence(std::vector<float>& samples) {
    constexpr float QUIET = 0.004f;
    constexpr size_t FADE = 2 * 1024;
    size_t end = samples.size();
    while (end > 0 && std::abs(samples[end - 1]) < QUIET) --end;
    samples.resize(std::min(samples.size(), (end + 1) / 2 * 2 + FADE));
    for (size_t i = 1; i <= std::min(FADE, samples.size()); ++i)
        samples[samples.size() - i] *= float(i) / FADE;
}

}  // namespace

PlayedScore PlayScore(const Score& score) {
    const double beat = 60 / score.tempo;
    PlayedScore played;
    std::vector<float> sides[2];
    uint32_t seed = 0;
    for (const ScorePart& part : score.parts) {
        std::vector<float> sound;
        for (const ScoreNote& note : part.notes) PlayNote(part.instrument, note, beat, ++seed, sound);
        for (int side = 0; side < 2; ++side) {
            const float share = std::sqrt(std::clamp(0.5f + (side ? 0.5f : -0.5f) * part.pan, 0.0f, 1.0f));
            sides[side].resize(std::max(sides[side].size(), sound.size()));
            for (size_t i = 0; i < sound.size(); ++i) sides[side][i] += sound[i] * part.volume * share;
        }
    }
    const size_t tail = score.echo > 0 ? SOUND_RATE * 3 / 2 : 0;
    const size_t length = std::max(sides[0].size(), size_t(score.length * beat * SOUND_RATE)) + tail;
    played.samples.resize(2 * length);
    for (int side = 0; side < 2; ++side) {
        sides[side].resize(length);
        Room room(side * 23);
        for (size_t i = 0; i < length; ++i)
            played.samples[2 * i + side] =
                sides[side][i] + (score.echo > 0 ? room.Run(sides[side][i]) * score.echo : 0);
    }
    if (score.loopStart >= 0) {
        played.loopStart = int(score.loopStart * beat * SOUND_RATE);
        played.loopEnd = int(score.length * beat * SOUND_RATE);
        CloseLoop(played);
    }
    Level(played, score.level.value_or(score.loopStart < 0 ? EFFECT : MUSIC));
    if (score.loopStart < 0) CutSilence(played.samples);
    return played;
}

std::string PlaySound(const std::string& text, const std::string& fileName) {
    const PlayedScore played = PlayScore(ReadScore(text, fileName));
    const std::string loop = played.loopStart < 0 ? ""
                                                  : "loop " + std::to_string(played.loopStart) + " " +
                                                        std::to_string(played.loopEnd);
    try {
        return WriteOgg(played.samples, SOUND_RATE, loop);
    } catch (const std::runtime_error& fault) {
        throw ContentFault(fileName, 0, fault.what());
    }
}
