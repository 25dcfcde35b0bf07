/*
 * Makes a clip out of the bytes of a sound file. A short one is decoded at once, and its samples
 * move to OpenAL at the first call of Buffer; a longer one leaves the decoding to its voices.
 */
#include "engine/sound/sound_clip.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alext.h>

#include "engine/sound/output.h"

namespace {

constexpr int LONGEST_EFFECT = 6;  // seconds

}  // namespace

SoundRef SoundClip::Read(std::string bytes, std::string name, std::string* error) {
    std::shared_ptr<SoundClip> clip(new SoundClip);
    clip->bytes_ = std::move(bytes);
    // Opened on the clip's own bytes, because the file keeps only a view of them.
    const auto file = SoundFile::Open(clip->bytes_, error);
    if (!file) return nullptr;
    clip->name_ = std::move(name);
    clip->frames_ = file->Frames();
    clip->rate_ = file->Rate();
    clip->channels_ = file->Channels();
    clip->loop_[0] = file->LoopStart();
    clip->loop_[1] = file->LoopEnd();
    // At 44100 frames a second, up to 264600 frames are an effect. A longer clip returns with
    // `samples_` empty, by which IsMusic knows it.
    if (clip->frames_ > LONGEST_EFFECT * clip->rate_) return clip;

    clip->samples_.resize(size_t(clip->frames_) * clip->channels_);
    if (file->Read(0, clip->samples_) == clip->frames_) return clip;
    if (error) *error = "it is cut short";
    return nullptr;
}

SoundClip::~SoundClip() {
    if (buffer_) alDeleteBuffers(1, &buffer_);
}

unsigned SoundClip::Buffer() const {
    if (buffer_) return buffer_;
    SoundOutput::Open();
    alGenBuffers(1, &buffer_);
    alBufferData(buffer_, channels_ == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples_.data(),
                 ALsizei(samples_.size() * sizeof(int16_t)), rate_);
    alBufferiv(buffer_, AL_LOOP_POINTS_SOFT, loop_);
    // OpenAL has its own copy by now. From here on `buffer_` is what keeps IsMusic false.
    samples_ = {};
    return buffer_;
}
