#include "ui/notices/ui_sounds.h"

#include <algorithm>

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
    if (current->IsLetIn(cue, *sounds)) sounds->PlaySYS(current->ClipOf(cue));
}

// A fanfare stands alone: what opens with it is silent. Jingles and gifts are heard to their end.
bool UiSounds::IsLetIn(Cue cue, const SoundManager& sounds) const {
    const bool isOpening = cue == Cue::Open || cue == Cue::Reward || cue == Cue::LevelUp;
    for (const Voice& voice : sounds.SYSVoices())
        if (isOpening && voice.IsPlaying() && !CueOf(voice.Clip()) &&
            voice.Position() < SoundManager::FANFARE)
            return false;
    if (sounds.SYSVoices().empty()) return false;
    const Voice& next = sounds.NextSYS();
    return !next.IsPlaying() || CueOf(next.Clip()).value_or(Cue::Reward) < Cue::Reward;
}

// By Cue.
constexpr SoundRef UiSounds::* const UiSounds::CLIPS[] = {
    &UiSounds::clickSound, &UiSounds::openSound,   &UiSounds::closeSound,   &UiSounds::refusalSound,
    &UiSounds::coinsSound, &UiSounds::rewardSound, &UiSounds::levelUpSound, &UiSounds::summonSound};

const SoundRef& UiSounds::ClipOf(Cue cue) const {
    return this->*CLIPS[static_cast<size_t>(cue)];
}

std::optional<Cue> UiSounds::CueOf(const SoundRef& clip) const {
    const auto found = std::ranges::find_if(CLIPS, [&](auto each) { return this->*each == clip; });
    if (found == std::end(CLIPS)) return std::nullopt;
    return static_cast<Cue>(found - CLIPS);
}
