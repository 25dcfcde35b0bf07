#pragma once

#include <optional>

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/sound/cues.h"
#include "engine/sound/sound_clip.h"

class SoundManager;

// The sounds that buttons, popups, refusals and rewards make by themselves, so that no screen plays them. It
// stands in the layout of the popup host, which is there from the start.
class UiSounds : public Component {
public:
    void Created() override;

private:
    static void Play(Cue cue);
    const SoundRef& ClipOf(Cue cue) const;
    // Nothing for what is no cue: a jingle.
    std::optional<Cue> CueOf(const SoundRef& clip) const;
    bool IsLetIn(Cue cue, const SoundManager& sounds) const;

    static SoundRef UiSounds::* const CLIPS[8];
    static inline Ref<UiSounds> current;

    SoundRef clickSound;
    SoundRef openSound;
    SoundRef closeSound;
    SoundRef refusalSound;
    SoundRef coinsSound;
    SoundRef rewardSound;
    SoundRef levelUpSound;
    SoundRef summonSound;
    long frame_ = -1;
    uint32_t played_ = 0;  // in that frame, a bit for each cue

    FIELDS(UiSounds, clickSound, openSound, closeSound, refusalSound, coinsSound, rewardSound, levelUpSound,
           summonSound)
};
