#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/sound/sound_file.h"

// A piece of sound for any number of voices. An effect is decoded when it is read. Music stays as it is in
// the file, and each voice decodes it bit by bit while it plays.
class SoundClip {
public:
    // Refuses what is no sound: answers null and puts the reason in `error`. From any thread.
    static std::shared_ptr<const SoundClip> Read(std::string bytes, std::string name,
                                                 std::string* error = nullptr);
    ~SoundClip();
    SoundClip(const SoundClip&) = delete;
    SoundClip& operator=(const SoundClip&) = delete;

    const std::string& Name() const { return name_; }
    float Length() const { return float(frames_) / float(rate_); }  // in seconds
    int Rate() const { return rate_; }                              // frames a second
    bool IsMusic() const { return samples_.empty() && !buffer_; }
    std::unique_ptr<SoundFile> Decode() const { return SoundFile::Open(bytes_); }
    // An effect as the sound output knows it.
    unsigned Buffer() const;

private:
    SoundClip() = default;

    std::string name_;
    std::string bytes_;
    int frames_ = 0;
    int rate_ = 1;
    int channels_ = 1;
    int loop_[2] = {};
    mutable std::vector<int16_t> samples_;  // of an effect, until the sound output has them
    mutable unsigned buffer_ = 0;
};

using SoundRef = std::shared_ptr<const SoundClip>;

// A field that holds a sound is set by its name. A missing one plays nothing.
template <class V>
struct FieldTraits;
template <>
struct FieldTraits<SoundRef> {
    static bool Read(std::string_view text, SoundRef& value);
};
