#pragma once

#include "engine/record/enum_names.h"
#include "ui/options/setup_panel.h"

class Label;
class Slider;
class Toggle;

namespace SetupUI {

enum class SoundChannel { Master, BGM, SE, SYS };
ENUM_NAMES(SoundChannel, Master, BGM, SE, SYS)

// How loud one kind of sound is. A mute remembers the level and comes back to it.
class VolumeChannel : public Component {
public:
    void Open();

private:
    void OnVolumeChange();
    void OnVolumeMute();
    void SaveVolumeValue();

    SoundChannel channel = SoundChannel::Master;
    Ref<Label> _Label;
    Ref<Slider> _VolumeSlider;
    Ref<Toggle> _Mute;

    FIELDS(VolumeChannel, channel, _Label, _VolumeSlider, _Mute)
    ACTIONS(VolumeChannel, OnVolumeChange, OnVolumeMute, SaveVolumeValue)
};

class SetupAudio : public SetupPanel {
private:
    void Fill() override;
    FIELDS_OF(SetupAudio, SetupPanel)
};

}  // namespace SetupUI
