#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// A piece of sound, decoded and ready to be played by any number of voices.
class SoundClip {
public:
    // Refuses what is no sound: answers null and puts the reason in `error`.
    static std::shared_ptr<const SoundClip> Read(std::string_view bytes, std::string name,
                                                 std::string* error = nullptr);
    ~SoundClip();

    const std::string& Name() const { return name_; }
    float Length() const { return float(samples_.size() / channels_) / float(rate_); }  // in seconds

private:
    friend class Voice;
    SoundClip() = default;
    // The clip as the sound output knows it.
    unsigned Buffer() const;

    std::string name_;
    int channels_ = 1;
    int rate_ = 44100;
    std::vector<int16_t> samples_;  // interleaved
    // A looping voice plays up to `loopEnd_` and goes on at `loopStart_`; in frames.
    int loopStart_ = 0;
    int loopEnd_ = 0;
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
