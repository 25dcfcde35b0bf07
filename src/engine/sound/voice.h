#pragma once

#include <functional>
#include <vector>

#include "engine/sound/spectrum.h"
#include "engine/sound/stream.h"

// One voice of the machine's sound output: plays one clip at a time. Without any output it keeps time
// as if it played.
class Voice {
public:
    Voice();
    ~Voice();
    Voice(const Voice&) = delete;
    Voice& operator=(const Voice&) = delete;

    const SoundRef& Clip() const { return clip_; }
    // Another clip ends the one that plays.
    void SetClip(SoundRef clip);
    void SetLoop(bool loop);
    bool Loop() const { return loop_; }
    void SetPitch(float pitch);  // 1 plays as recorded, 2 twice as fast
    float Pitch() const { return pitch_; }
    void SetVolume(float volume);  // 0 to 1; half sounds half as loud
    float Volume() const { return volume_; }

    // From the start. Without a clip nothing happens.
    void Play();
    void Stop();
    bool IsPlaying() const;
    float Position() const;  // in seconds of the clip; 0 when nothing plays

    // How loud each of `count` frequency bands of the first channel is right now, from the lowest up.
    std::vector<float> Spectrum(int count, SpectrumWindow window) const;

    // For whoever measures what is heard: told of every clip that begins, and of each that ends before its
    // time, after so many seconds.
    struct Listener {
        std::function<void(const SoundClip&)> begun;
        std::function<void(const SoundClip&, float after)> cut;
    };
    static inline Listener listener;

private:
    int Frame() const;  // of the clip

    SoundRef clip_;
    std::unique_ptr<SoundStream> music_;  // while music plays
    mutable std::unique_ptr<SoundFile> listened_;
    bool loop_ = false;
    float pitch_ = 1;
    float volume_ = 1;
    unsigned source_ = 0;
};
