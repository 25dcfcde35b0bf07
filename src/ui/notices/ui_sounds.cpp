#include "ui/notices/ui_sounds.h"

#include "core/sound/sound_manager.h"

COMPONENT(UiSounds)

void UiSounds::Created() {
    current = this;
    cuePlayer = &UiSounds::Play;
}

void UiSounds::Play(Cue cue) {
    SoundManager* sounds = SoundManager::Instance();
    if (!current || !sounds) return;
    // Ten rewards at once sound like one, and a click that did something sounds like what it did.
    if (std::exchange(current->frame_, Time::FrameCount()) != Time::FrameCount()) current->played_ = 0;
    const uint32_t bit = 1u << static_cast<int>(cue);
    if (current->played_ & bit || (cue == Cue::Click && current->played_)) return;
    current->played_ |= bit;
    sounds->PlaySYS(current->ClipOf(cue));
}

const SoundRef& UiSounds::ClipOf(Cue cue) const {
    // By Cue.
    static constexpr SoundRef UiSounds::* CLIPS[] = {
        &UiSounds::clickSound, &UiSounds::openSound,   &UiSounds::closeSound,   &UiSounds::refusalSound,
        &UiSounds::coinsSound, &UiSounds::rewardSound, &UiSounds::levelUpSound, &UiSounds::summonSound};
    return this->*CLIPS[static_cast<size_t>(cue)];
}
