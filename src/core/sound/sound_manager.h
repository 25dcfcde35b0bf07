#pragma once

#include <array>
#include <memory>
#include <span>
#include <vector>

#include "core/singletons.h"
#include "engine/scene/callback.h"
#include "engine/sound/voice.h"

// Plays all sound of the client: one music voice that can fade from one piece to the next, 4 voices for
// effects and 2 for the interface. The volumes come from the settings. Lives for the whole process.
class SoundManager : public TSingletonMonoDD<SoundManager> {
public:
    static constexpr int SEAudioSourceCnt = 4;
    static constexpr int SYSAudioSourceCnt = 2;
    // Seconds with which a jingle begins. Then it goes on as softly as music does, until there is some again.
    static constexpr float FANFARE = 4.5f;
    using CallBack = Callback<void()>;

    void Frame() override;

    // Makes the voices, once, and takes the volumes from the settings.
    void Init();
    void PlaySE(const SoundRef& clip, bool loop = false, float pitch = 1);
    void PlaySYS(const SoundRef& clip, bool loop = false, float pitch = 1);
    // Stops the first voice that holds the clip.
    void StopSEByClip(const SoundRef& clip);
    // For those who would not disturb what the interface plays: its voices, none before Init, and the one
    // that the next sound takes.
    std::span<const Voice> SYSVoices() const;
    const Voice& NextSYS() const;
    // The piece that plays already goes on. Smooth: the old one fades out, then the new one starts.
    void ChangeBGM(const SoundRef& clip, bool isSmooth, CallBack BGMendCallBack = {});
    void StopBGM();
    void SetBGMPitch(float pitch);
    std::vector<float> GetAudioSample(int sampleCount, SpectrumWindow fft) const;

    void ChangeVolumeMaster();
    void ChangeVolumeBGM();
    void ChangeVolumeSE();
    void ChangeVolumeSYS();

private:
    struct Voices {
        Voice _BGMsource;
        std::array<Voice, SEAudioSourceCnt> _SEsource;
        std::array<Voice, SYSAudioSourceCnt> _SYSsource;
    };
    void EndFade();
    void BeginMusic();
    void EndJingles();

    std::unique_ptr<Voices> voices_;
    float volumeBGM_ = 0, volumeSE_ = 0, volumeSYS_ = 0;
    SoundRef changeClip_;
    CallBack BGMendCallBack_;
    bool isChanging_ = false;
    double startTime_ = 0;
    float changingSpeed_ = 1;
};

// What a busy voice offers to a new sound.
struct VoiceUse {
    bool isPlaying = false;
    bool isLooping = false;
    float share = 0;  // how much of its clip has been played
};
// The voice to take: the first silent one, else the one nearest its end that does not loop, else the first.
size_t ChooseVoice(const std::vector<VoiceUse>& voices);
