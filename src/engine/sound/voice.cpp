#include "engine/sound/voice.h"

#include <AL/al.h>

#include <algorithm>
#include <bit>
#include <cmath>
#include <complex>
#include <numbers>

#include "engine/sound/output.h"

namespace {

using Complex = std::complex<float>;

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
    for (size_t i = 1, j = 0; i < count; ++i) {
        size_t bit = count >> 1;
        for (; j & bit; bit >>= 1) j ^= bit;
        j ^= bit;
        if (i < j) std::swap(values[i], values[j]);
    }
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

Voice::Voice() {
    SoundOutput::Open();
    alGenSources(1, &source_);
    alSourcei(source_, AL_SOURCE_RELATIVE, AL_TRUE);
}

Voice::~Voice() {
    music_ = nullptr;
    alDeleteSources(1, &source_);
}

void Voice::SetClip(SoundRef clip) {
    if (clip == clip_) return;
    Stop();
    alSourcei(source_, AL_BUFFER, clip && !clip->IsMusic() ? ALint(clip->Buffer()) : 0);
    clip_ = std::move(clip);
    listened_ = nullptr;
}

void Voice::SetLoop(bool loop) {
    loop_ = loop;
    music_ ? music_->SetLoop(loop) : alSourcei(source_, AL_LOOPING, loop);
}

void Voice::SetPitch(float pitch) {
    pitch_ = std::clamp(pitch, 0.01f, 100.0f);
    alSourcef(source_, AL_PITCH, pitch_);
}

void Voice::SetVolume(float volume) {
    volume_ = std::clamp(volume, 0.0f, 1.0f);
    alSourcef(source_, AL_GAIN, volume_);
}

void Voice::Play() {
    if (!clip_) return;
    Stop();
    // Music returns to the start of its loop by itself.
    alSourcei(source_, AL_LOOPING, loop_ && !clip_->IsMusic());
    if (clip_->IsMusic())
        music_ = std::make_unique<SoundStream>(source_, clip_, loop_);
    else
        alSourcePlay(source_);
}

void Voice::Stop() {
    music_ = nullptr;
    alSourceStop(source_);
}

bool Voice::IsPlaying() const {
    if (music_) return music_->IsPlaying();
    ALint state = 0;
    alGetSourcei(source_, AL_SOURCE_STATE, &state);
    return state == AL_PLAYING;
}

int Voice::Frame() const {
    if (!IsPlaying()) return 0;
    if (music_) return music_->Position();
    ALint frame = 0;
    alGetSourcei(source_, AL_SAMPLE_OFFSET, &frame);
    return frame;
}

float Voice::Position() const {
    return clip_ ? float(Frame()) / float(clip_->Rate()) : 0;
}

std::vector<float> Voice::Spectrum(int count, SpectrumWindow window) const {
    std::vector<float> bands(size_t(std::clamp(count, 0, 1 << 16)));
    if (bands.empty() || !IsPlaying()) return bands;
    if (!listened_) listened_ = clip_->Decode();
    if (!listened_) return bands;
    const size_t size = 2 * std::bit_ceil(bands.size());
    const size_t channels = size_t(listened_->Channels());
    std::vector<int16_t> samples(size * channels);
    const size_t frames = size_t(listened_->Read(Frame(), samples));
    std::vector<Complex> values(size);
    for (size_t i = 0; i < frames; ++i)
        values[i] = samples[i * channels] / 32768.0f * WindowAt(window, float(i) / float(size - 1));
    Transform(values);
    for (size_t i = 0; i < bands.size(); ++i)
        bands[i] = std::abs(values[i * (size / 2) / bands.size()]) * 2 / float(size) * volume_;
    return bands;
}
