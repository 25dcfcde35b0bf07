/*
 * Keeps SDL's default sound device open and lets it pull sound from the source on SDL's audio
 * thread. Keep is called over and over: each call closes a device that has stopped, leaves a
 * working one alone, or tries to open one if the last attempt is long enough ago.
 */
#include "engine/sound/speaker.h"

#include <SDL.h>

#include <utility>

#include "engine/log.h"

void Speaker::Keep(Moment now) {
    constexpr std::chrono::seconds UNTIL_IT_IS_BACK(2), UNTIL_THERE_IS_ONE(10);
    // Close also forgets the last attempt, so the next call of Keep tries again without waiting.
    if (IsLost()) return Close();
    if (IsOpen() || (tried_ && now - *tried_ < (wasHeard_ ? UNTIL_IT_IS_BACK : UNTIL_THERE_IS_ONE))) return;
    tried_ = now;
    if (Open())
        wasHeard_ = true;
    else if (!wasHeard_ && !std::exchange(isTold_, true))
        Log::Info("There is no sound output; the game is silent until one comes");
}

bool Speaker::Open() {
    constexpr Uint16 PAIRS = 512;  // that it asks for at once: a touch is heard 12 ms later
    if (SDL_AudioInit(nullptr) != 0) return false;
    SDL_AudioSpec wanted = {};
    wanted.freq = RATE;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = PAIRS;
    wanted.userdata = this;
    // A pair is two floats or 8 bytes, so a request for 4096 bytes asks for 512 pairs.
    wanted.callback = [](void* speaker, Uint8* sound, int bytes) {
        static_cast<Speaker*>(speaker)->source_(reinterpret_cast<float*>(sound),
                                                bytes / int(2 * sizeof(float)));
    };
    device_ = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    // SDL opens a device paused, so it has to be started. Without a device the SDL_AudioInit above
    // is undone here; otherwise Close does it.
    if (device_)
        SDL_PauseAudioDevice(device_, 0);
    else
        SDL_AudioQuit();
    return IsOpen();
}

// What was known of the machine's sound may have changed when it is opened again.
void Speaker::Close() {
    tried_.reset();
    if (!device_) return;
    SDL_CloseAudioDevice(std::exchange(device_, 0));
    SDL_AudioQuit();
}

bool Speaker::IsLost() const {
    return device_ && SDL_GetAudioDeviceStatus(device_) == SDL_AUDIO_STOPPED;
}
