#include "engine/sound/sound_clip.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alext.h>

#include <cstdio>

#include "engine/assets/loaded_bundles.h"
#include "engine/sound/memory_file.h"
#include "engine/sound/output.h"

namespace {

constexpr sf_count_t LONGEST = 60 * 60 * 48000;  // an hour; more is a size that lies

}  // namespace

SoundRef SoundClip::Read(std::string_view bytes, std::string name, std::string* error) {
    auto refuse = [&](const char* reason) {
        if (error) *error = reason;
        return nullptr;
    };
    MemoryFile memory{std::string(bytes)};
    SF_VIRTUAL_IO access = MemoryFile::Access();
    SF_INFO about = {};
    std::unique_ptr<SNDFILE, decltype(&sf_close)> file(sf_open_virtual(&access, SFM_READ, &about, &memory),
                                                       sf_close);
    if (!file) return refuse(sf_strerror(nullptr));
    if (about.channels < 1 || about.channels > 2) return refuse("it has neither one channel nor two");
    if (about.frames < 1 || about.frames > LONGEST || about.samplerate < 1)
        return refuse("it has an impossible length");

    std::shared_ptr<SoundClip> clip(new SoundClip);
    clip->name_ = std::move(name);
    clip->channels_ = about.channels;
    clip->rate_ = about.samplerate;
    std::vector<int16_t> piece(size_t(about.channels) * 65536);
    while (const sf_count_t got = sf_readf_short(file.get(), piece.data(), 65536)) {
        if (clip->samples_.size() > size_t(about.frames * about.channels)) break;
        clip->samples_.insert(clip->samples_.end(), piece.begin(), piece.begin() + got * about.channels);
    }
    if (clip->samples_.size() != size_t(about.frames * about.channels)) return refuse("it is cut short");

    clip->loopEnd_ = int(about.frames);
    const char* comment = sf_get_string(file.get(), SF_STR_COMMENT);
    int start = 0, end = 0;
    if (comment && std::sscanf(comment, "loop %d %d", &start, &end) == 2 && start >= 0 && start < end &&
        end <= about.frames) {
        clip->loopStart_ = start;
        clip->loopEnd_ = end;
    }
    return clip;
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
    const ALint loop[] = {loopStart_, loopEnd_};
    alBufferiv(buffer_, AL_LOOP_POINTS_SOFT, loop);
    return buffer_;
}

bool FieldTraits<SoundRef>::Read(std::string_view text, SoundRef& value) {
    value = LoadedBundles::FindSound(text);
    return true;
}
