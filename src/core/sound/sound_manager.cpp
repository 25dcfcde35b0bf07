/*
 * Init makes the voices; until then playing, changing and stopping do nothing. Effects and
 * interface sounds each pick a voice from their own pool and take over a busy one when none is
 * silent. A smooth music change only notes the clip and the time; Frame then lowers the volume
 * step by step and starts the new piece. The volumes are products of two settings, kept in members
 * for fades and new sounds to use.
 */
#include "core/sound/sound_manager.h"

#include <algorithm>

#include "core/global/global_data.h"

COMPONENT(SoundManager)

namespace {

size_t ChooseFrom(std::span<const Voice> pool) {
    std::vector<VoiceUse> uses;
    for (const Voice& voice : pool) {
        float length = voice.Clip() ? voice.Clip()->Length() : 0;
        uses.push_back({voice.IsPlaying(), voice.Loop(), length > 0 ? voice.Position() / length : 0});
    }
    return ChooseVoice(uses);
}

void PlayOn(std::span<Voice> pool, const SoundRef& clip, bool loop, float pitch) {
    Voice& voice = pool[ChooseFrom(pool)];
    voice.SetClip(clip);
    voice.SetLoop(loop);
    voice.SetPitch(pitch);
    voice.Play();
}

bool StopFirst(std::span<Voice> pool, const SoundRef& clip) {
    auto found =
        std::find_if(pool.begin(), pool.end(), [&](const Voice& voice) { return voice.Clip() == clip; });
    if (found == pool.end()) return false;
    found->Stop();
    return true;
}

const Data::AppData& Settings() {
    return Data::GlobalData::Instance()->appData;
}

// Evaluated for its side effect: the hook is stored during static initialization, and the comma
// leaves true as the value.
[[maybe_unused]] const bool isHeard = (Data::GlobalData::startSound = [] {
    if (SoundManager* sound = SoundManager::Instance()) sound->Init();
}, true);

}  // namespace

// With playing voices at shares 0.3, 0.9 looping and 0.7, the loop is passed over and index 2 is
// chosen. If all of them loop, or all are at share 0, the start value stays, index 0.
size_t ChooseVoice(const std::vector<VoiceUse>& voices) {
    size_t chosen = 0;
    float share = 0;
    for (size_t i = 0; i < voices.size(); ++i) {
        if (!voices[i].isPlaying) return i;
        if (!voices[i].isLooping && voices[i].share > share) {
            chosen = i;
            share = voices[i].share;
        }
    }
    return chosen;
}

void SoundManager::Init() {
    if (!voices_) {
        voices_ = std::make_unique<Voices>();
        voices_->_BGMsource.SetLoop(true);
    }
    ChangeVolumeMaster();
}

void SoundManager::Frame() {
    if (!voices_) return;
    EndJingles();
    if (!isChanging_) return;
    // With the speed of 1 the fade takes one second: after 0.25 seconds the volume is 0.75 of
    // volumeBGM_. The clamp keeps a late frame from giving a negative volume.
    float passed = static_cast<float>(Time::SinceStart() - startTime_) * changingSpeed_;
    voices_->_BGMsource.SetVolume(volumeBGM_ * (1 - std::clamp(passed, 0.0f, 1.0f)));
    if (passed <= 1) return;
    // Restores the full volume first, or the new piece would start silent.
    EndFade();
    BeginMusic();
}

void SoundManager::PlaySE(const SoundRef& clip, bool loop, float pitch) {
    if (clip && voices_ && volumeSE_ > 0) PlayOn(voices_->_SEsource, clip, loop, pitch);
}

void SoundManager::PlaySYS(const SoundRef& clip, bool loop, float pitch) {
    if (clip && voices_ && volumeSYS_ > 0) PlayOn(voices_->_SYSsource, clip, loop, pitch);
}

void SoundManager::StopSEByClip(const SoundRef& clip) {
    if (clip && voices_ && !StopFirst(voices_->_SEsource, clip)) StopFirst(voices_->_SYSsource, clip);
}

std::span<const Voice> SoundManager::SYSVoices() const {
    return voices_ ? voices_->_SYSsource : std::span<const Voice>();
}

const Voice& SoundManager::NextSYS() const {
    // Valid only after Init, since voices_ is used without a test; an empty SYSVoices tells that
    // it is too early.
    return voices_->_SYSsource[ChooseFrom(voices_->_SYSsource)];
}

void SoundManager::ChangeBGM(const SoundRef& clip, bool isSmooth, CallBack BGMendCallBack) {
    if (!clip || !voices_) return;
    Voice& music = voices_->_BGMsource;
    // Asking for the piece that is fading out cancels the change and brings its volume back.
    if (music.IsPlaying() && music.Clip() == clip) {
        EndFade();
        return;
    }
    changeClip_ = clip;
    BGMendCallBack_ = std::move(BGMendCallBack);
    if (isSmooth) {
        startTime_ = Time::SinceStart();
        isChanging_ = true;
        return;
    }
    EndFade();
    BeginMusic();
}

void SoundManager::BeginMusic() {
    voices_->_BGMsource.SetClip(changeClip_);
    voices_->_BGMsource.Play();
}

// Where there is music again, nothing else goes on beside it.
void SoundManager::EndJingles() {
    // A jingle at 3 seconds plays on beside the music; at 5 it is past FANFARE and is stopped if
    // music plays.
    for (Voice& voice : voices_->_SYSsource)
        if (voice.Clip() && voice.Clip()->IsMusic() && voice.Position() > FANFARE &&
            voices_->_BGMsource.IsPlaying())
            voice.Stop();
}

void SoundManager::EndFade() {
    if (!isChanging_) return;
    isChanging_ = false;
    voices_->_BGMsource.SetVolume(volumeBGM_);
}

void SoundManager::StopBGM() {
    if (!voices_) return;
    EndFade();
    voices_->_BGMsource.Stop();
}

void SoundManager::SetBGMPitch(float pitch) {
    if (voices_) voices_->_BGMsource.SetPitch(pitch);
}

std::vector<float> SoundManager::GetAudioSample(int sampleCount, SpectrumWindow fft) const {
    // The lower bound of 0 matters: a negative count cast to size_t would become a huge length.
    if (!voices_) return std::vector<float>(static_cast<size_t>(std::max(sampleCount, 0)));
    return voices_->_BGMsource.Spectrum(sampleCount, fft);
}

void SoundManager::ChangeVolumeMaster() {
    ChangeVolumeBGM();
    ChangeVolumeSE();
    ChangeVolumeSYS();
}

void SoundManager::ChangeVolumeBGM() {
    volumeBGM_ = Settings().volumeBGM * Settings().volumeMaster;
    if (voices_) voices_->_BGMsource.SetVolume(volumeBGM_);
}

void SoundManager::ChangeVolumeSE() {
    volumeSE_ = Settings().volumeSE * Settings().volumeMaster;
    if (voices_)
        for (Voice& voice : voices_->_SEsource) voice.SetVolume(volumeSE_);
}

void SoundManager::ChangeVolumeSYS() {
    volumeSYS_ = Settings().volumeSYS * Settings().volumeMaster;
    if (voices_)
        for (Voice& voice : voices_->_SYSsource) voice.SetVolume(volumeSYS_);
}
