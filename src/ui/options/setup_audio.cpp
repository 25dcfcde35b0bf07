/*
 * Ties a slider, a label and a mute toggle to two stored numbers for each kind of sound: the
 * volume in effect and the level to come back to after a mute. One table leads from the channel to
 * both numbers and to the SoundManager method that applies them. Changes take effect at once,
 * while saving them is asked for separately by a flag.
 */
#include "ui/options/setup_audio.h"

#include "core/global/global_data.h"
#include "core/sound/sound_manager.h"
#include "engine/number.h"
#include "engine/toolkit/touch/progress_bar.h"
#include "engine/toolkit/touch/toggle.h"
#include "engine/toolkit/widget/label.h"

using Data::AppData;
using Data::GlobalData;
using SetupUI::SetupAudio;
using SetupUI::VolumeChannel;

COMPONENT(VolumeChannel)
COMPONENT(SetupAudio)

namespace {

struct Channel {
    float AppData::* volume;  // 0 while muted
    float AppData::* level;   // what the slider said last
    void (SoundManager::*apply)();
};
// The rows follow the order of SoundChannel, whose value is the index: BGM is 1 and takes the
// second row.
constexpr Channel CHANNELS[] = {
    {&AppData::volumeMaster, &AppData::saveVolumeMaster, &SoundManager::ChangeVolumeMaster},
    {&AppData::volumeBGM, &AppData::saveVolumeBGM, &SoundManager::ChangeVolumeBGM},
    {&AppData::volumeSE, &AppData::saveVolumeSE, &SoundManager::ChangeVolumeSE},
    {&AppData::volumeSYS, &AppData::saveVolumeSYS, &SoundManager::ChangeVolumeSYS},
};

const Channel& Of(SetupUI::SoundChannel channel) {
    return CHANNELS[static_cast<size_t>(channel)];
}

void Apply(const Channel& channel) {
    // Without a SoundManager the setting is still changed, only not applied.
    if (SoundManager* sound = SoundManager::Instance()) (sound->*channel.apply)();
}

}  // namespace

void SetupAudio::Fill() {
    for (VolumeChannel* channel : Owner().GetAllBelow<VolumeChannel>(true)) channel->Open();
}

void VolumeChannel::Open() {
    const float volume = GlobalData::Instance()->appData.*Of(channel).volume;
    // First, or the slider would store a muted channel's 0 as its level.
    _Mute->Set(volume <= 0, false);
    _VolumeSlider->Set(volume);
}

void VolumeChannel::OnVolumeChange() {
    const float value = _VolumeSlider->Value();
    // The label shows percent: 0.5 reads "50".
    _Label->SetText(std::to_string(ToInt(value * 100)));
    // A slider above 0 ends a mute, so the check below lets the new value through.
    if (value > 0) _Mute->Set(false, false);
    // Still muted here means that the slider stands at 0; returning keeps the remembered level
    // from being overwritten.
    if (_Mute->IsOn()) return;
    AppData& settings = GlobalData::Instance()->appData;
    settings.*Of(channel).volume = settings.*Of(channel).level = value;
    Apply(Of(channel));
    _Mute->Set(value <= 0, false);
}

void VolumeChannel::OnVolumeMute() {
    AppData& settings = GlobalData::Instance()->appData;
    float& volume = settings.*Of(channel).volume;
    // With a level of 0.7, muting makes the volume 0 and leaves the level at 0.7; unmuting copies
    // 0.7 back.
    volume = _Mute->IsOn() ? 0 : settings.*Of(channel).level;
    Apply(Of(channel));
    _VolumeSlider->Set(volume);
    SaveVolumeValue();
}

void VolumeChannel::SaveVolumeValue() {
    GlobalData::Instance()->isSaveAppData = true;
}
