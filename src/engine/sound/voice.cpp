/*
 * Plays a clip through one OpenAL source: short sounds from a buffer attached to it, music through
 * a SoundStream that is given the same source. Play ends what runs, starts anew and tells the
 * listener; Stop reports a cut before it silences the source. Position and Spectrum both build on
 * Frame, which asks whichever of the two is playing.
 */
#include "engine/sound/voice.h"

#include <AL/al.h>

#include <algorithm>
#include <bit>
#include <cmath>

#include "engine/sound/output.h"

namespace {

// A volume of 0.5 becomes a gain of 0.5^1.7, about 0.31.
constexpr float AS_HEARD = 1.7f;  // half the volume sounds half as loud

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
    // Must come before clip_ changes: the listener is told of the old clip, and OpenAL refuses
    // another buffer while the source plays.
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
    alSourcef(source_, AL_GAIN, std::pow(volume_, AS_HEARD));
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
    if (listener.begun) listener.begun(*clip_);
}

void Voice::Stop() {
    // Asked while stream and source still run, since both answers come from them. A clip that
    // ended by itself is not reported.
    if (listener.cut && IsPlaying()) listener.cut(*clip_, Position());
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
    // Kept for later calls until SetClip brings another clip.
    if (!listened_) listened_ = clip_->Decode();
    if (!listened_) return bands;
    // Twice the bands, rounded up to a power of two: 100 bands take 2 * 128 = 256 frames.
    const size_t size = 2 * std::bit_ceil(bands.size());
    const size_t channels = size_t(listened_->Channels());
    std::vector<int16_t> samples(size * channels);
    const size_t frames = size_t(listened_->Read(Frame(), samples));
    std::vector<float> heard(frames);
    // Frames are interleaved, so this picks the first channel: 16384 at volume 0.5 becomes 0.25.
    for (size_t i = 0; i < frames; ++i) heard[i] = samples[i * channels] / 32768.0f * volume_;
    return SpectrumOf(heard, bands.size(), window);
}
