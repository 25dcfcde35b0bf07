#pragma once

#include <memory>

#include "engine/sound/sound_clip.h"

// Music on its way to one source of the sound output. A thread of the output decodes it, always a second
// ahead.
class SoundStream {
public:
    // Plays from the start. The source must be silent.
    SoundStream(unsigned source, SoundRef clip, bool loop);
    ~SoundStream();  // ends it
    SoundStream(const SoundStream&) = delete;
    SoundStream& operator=(const SoundStream&) = delete;

    void SetLoop(bool loop);
    bool IsPlaying() const;
    int Position() const;  // in frames of the clip

    // Decodes what is missing. For the sound output alone.
    static void FeedAll();

private:
    struct Road;
    static std::vector<std::shared_ptr<Road>>& All();
    std::shared_ptr<Road> road_;
};
