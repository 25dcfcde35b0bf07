#include "tools/pack/sound/player.h"

#include <algorithm>
#include <cmath>

#include "tools/pack/fault.h"
#include "tools/pack/sound/loudness.h"
#include "tools/pack/sound/note.h"
#include "tools/pack/sound/ogg.h"
#include "tools/pack/sound/rate.h"

namespace {

constexpr float MUSIC = -22, EFFECT = -17;  // as loud as a blow

// Nobody plays like a clock: in music each note is a little early or late, a little louder or softer.
void Humanize(ScoreNote& note, double& start, Noise& chance) {
    constexpr double LATEST = 0.007;  // seconds
    constexpr float LOUDEST = 1;      // dB
    start = std::max(0.0, start + LATEST * double(chance()));
    note.loudness *= std::pow(10.0f, LOUDEST * chance() / 20);
}

std::vector<float> PlayPart(const ScorePart& part, double beat, bool isMusic, uint32_t& seed) {
    std::vector<float> sound;
    for (ScoreNote note : part.notes) {
        double start = note.start * beat;
        Noise chance(++seed);
        if (isMusic) Humanize(note, start, chance);
        PlayNote(part.instrument, note, start, note.length * beat, seed, sound);
    }
    if (part.instrument.body > 0) AddBody(sound, part.instrument.body);
    return sound;
}

// The sound of a room: several delays that feed themselves, after the way to its walls.
class Room {
public:
    explicit Room(int shift) : way_(SOUND_RATE * 17 / 1000) {
        constexpr int LENGTHS[] = {1557, 1617, 1491, 1422, 1277, 1356};
        for (int length : LENGTHS) delays_.push_back({std::vector<float>(size_t(length + shift)), 0, 0});
        for (int length : {225, 556}) spread_.push_back({std::vector<float>(size_t(length + shift)), 0, 0});
    }
    float Run(float in) {
        std::swap(in, way_[at_]);
        at_ = (at_ + 1) % way_.size();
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
    std::vector<float> way_;
    size_t at_ = 0;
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

void Amplify(std::vector<float>& samples, float decibels) {
    const float gain = std::pow(10.0f, decibels / 20);
    for (float& sample : samples) sample *= gain;
}

// Takes the points off a sound, softly from half of the highest on.
void RoundOff(std::vector<float>& samples, float highest) {
    const float straight = highest / 2;
    for (float& sample : samples)
        if (const float over = std::abs(sample) - straight; over > 0)
            sample = std::copysign(straight + straight * std::tanh(over / straight), sample);
}

// Turns a piece down for a moment where it would stand out, and softly up again.
void HoldBack(std::vector<float>& samples, float highest) {
    constexpr size_t STEP = 2 * 64, AROUND = 32;  // samples; steps before and after
    const size_t count = samples.size() / STEP + 1;
    std::vector<float> gains(count, 1);
    for (size_t i = 0; i < samples.size(); ++i)
        gains[i / STEP] = std::min(gains[i / STEP], highest / std::max(std::abs(samples[i]), highest));
    // The end of a piece leads to its start.
    auto spread = [&](auto take) {
        std::vector<float> wide(count);
        for (size_t i = 0; i < count; ++i) {
            float all = gains[i];
            for (size_t off = 1; off <= AROUND; ++off)
                all = take(take(all, gains[(i + off) % count]), gains[(i + count - off % count) % count]);
            wide[i] = all;
        }
        gains = std::move(wide);
    };
    spread([](float a, float b) { return std::min(a, b); });
    spread([](float a, float b) { return a + b; });
    for (size_t i = 0; i < samples.size(); ++i) {
        const float share = float(i % STEP) / STEP;
        samples[i] *= std::lerp(gains[i / STEP], gains[(i / STEP + 1) % count], share) / (2 * AROUND + 1);
    }
}

// Several sounds at once shall have room. A knock has all its strength in a moment: its points are taken off.
void Level(PlayedScore& played, float level) {
    constexpr float MUSIC_OVER = 12, EFFECT_OVER = 8;  // dB that the highest point lies above the level
    constexpr int MOST_ROUNDS = 8;                     // each makes it a little softer
    constexpr float CLOSE = 0.1f;
    const bool isMusic = played.loopStart >= 0;
    const float highest = std::pow(10.0f, (level + (isMusic ? MUSIC_OVER : EFFECT_OVER)) / 20);
    for (int round = 0; round < MOST_ROUNDS; ++round) {
        const LoudnessMeter meter(played.samples);
        const float missing = level - (isMusic ? meter.Mean() : meter.Loudest(0.1f));
        if (std::abs(missing) < CLOSE) break;
        Amplify(played.samples, missing);
        isMusic ? HoldBack(played.samples, highest) : RoundOff(played.samples, highest);
    }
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
        const std::vector<float> sound = PlayPart(part, beat, score.loopStart >= 0, seed);
        for (int side = 0; side < 2; ++side) {
            const float share = std::sqrt(std::clamp(0.5f + (side ? 0.5f : -0.5f) * part.pan, 0.0f, 1.0f));
            sides[side].resize(std::max(sides[side].size(), sound.size()));
            for (size_t i = 0; i < sound.size(); ++i) sides[side][i] += sound[i] * part.volume * share;
        }
    }
    const size_t tail = score.echo > 0 ? SOUND_RATE * 3 / 2 : 0;
    const size_t length = std::max(sides[0].size(), size_t(score.length * beat * SOUND_RATE)) + tail;
    played.samples.resize(2 * length);
    for (std::vector<float>& side : sides) side.resize(length);
    Room rooms[] = {Room(0), Room(23)};
    for (size_t i = 0; i < length; ++i) {
        const float middle = (sides[0][i] + sides[1][i]) / 2;  // the room hears both
        for (size_t side = 0; side < 2; ++side)
            played.samples[2 * i + side] =
                sides[side][i] + (score.echo > 0 ? rooms[side].Run(middle) * score.echo : 0);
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
