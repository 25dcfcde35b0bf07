#include "engine/sound/output.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>

#include "engine/log.h"

namespace {

using Clock = std::chrono::steady_clock;

constexpr int RATE = 44100;
constexpr float LONGEST_CATCH_UP = 5;

struct State {
    ALCdevice* device = nullptr;
    bool silent = false;
    bool stepped = false;  // time passes only on request
    Clock::time_point last;
};

State& Output() {
    static State state;
    return state;
}

// At the very end: clips and voices may live as long as the process.
void CloseAtExit() {
    std::atexit([] {
        ALCcontext* context = alcGetCurrentContext();
        alcMakeContextCurrent(nullptr);
        alcDestroyContext(context);
        alcCloseDevice(Output().device);
    });
}

void OpenSilent() {
    State& output = Output();
    const ALCint format[] = {ALC_FORMAT_CHANNELS_SOFT,
                             ALC_STEREO_SOFT,
                             ALC_FORMAT_TYPE_SOFT,
                             ALC_FLOAT_SOFT,
                             ALC_FREQUENCY,
                             RATE,
                             0};
    output.device = alcLoopbackOpenDeviceSOFT(nullptr);
    output.silent = true;
    output.last = Clock::now();
    alcMakeContextCurrent(alcCreateContext(output.device, format));
    CloseAtExit();
}

}  // namespace

void SoundOutput::Open() {
    State& output = Output();
    if (output.device) return;
    output.device = alcOpenDevice(nullptr);
    ALCcontext* context = output.device ? alcCreateContext(output.device, nullptr) : nullptr;
    if (context && alcMakeContextCurrent(context)) return CloseAtExit();
    Log::Info("This machine has no sound output; the game is silent");
    if (context) alcDestroyContext(context);
    if (output.device) alcCloseDevice(output.device);
    OpenSilent();
}

void SoundOutput::KeepTime() {
    State& output = Output();
    if (!output.silent || output.stepped) return;
    const Clock::time_point now = Clock::now();
    const float passed = std::chrono::duration<float>(now - output.last).count();
    if (passed < 0.005f) return;
    output.last = now;
    Advance(std::min(passed, LONGEST_CATCH_UP));
}

void SoundOutput::UseMemory() {
    if (!Output().device) OpenSilent();
    Output().stepped = Output().silent;
}

std::vector<float> SoundOutput::Advance(float seconds) {
    std::vector<float> heard(2 * size_t(std::max(0.0f, seconds) * RATE + 0.5f));
    if (Output().silent && !heard.empty())
        alcRenderSamplesSOFT(Output().device, heard.data(), ALCsizei(heard.size() / 2));
    return heard;
}
