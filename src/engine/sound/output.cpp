#include "engine/sound/output.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <condition_variable>
#include <cstdlib>
#include <mutex>
#include <thread>

#include "engine/log.h"
#include "engine/sound/stream.h"

namespace {

using SteadyClock = std::chrono::steady_clock;

constexpr int RATE = 44100;
constexpr auto BETWEEN_LOOKS = std::chrono::milliseconds(50);
constexpr float STEP = 0.2f;  // seconds; less than what music has ready

struct State {
    ALCdevice* device = nullptr;
    bool silent = false;
    bool stepped = false;  // time passes only on request

    std::atomic<bool> isPaused = false;

    std::thread thread;
    std::mutex mutex;
    std::condition_variable change;
    bool isCalled = false;
    bool isOver = false;
};

State& Output() {
    static auto& state = *new State;
    return state;
}

size_t SamplesIn(float seconds) {
    return 2 * size_t(std::max(0.0f, seconds) * RATE + 0.5f);
}
std::vector<float> Mix(float seconds) {
    std::vector<float> heard(SamplesIn(seconds));
    if (!heard.empty()) alcRenderSamplesSOFT(Output().device, heard.data(), ALCsizei(heard.size() / 2));
    return heard;
}

void KeepPlaying() {
    State& output = Output();
    SteadyClock::time_point heard = SteadyClock::now();
    for (std::unique_lock lock(output.mutex); !output.isOver;) {
        output.isCalled = false;
        lock.unlock();
        const bool hasMusic = SoundStream::FeedAll();
        if (output.silent) {
            const SteadyClock::time_point now = SteadyClock::now();
            if (!output.isPaused) Mix(std::min(std::chrono::duration<float>(now - heard).count(), STEP));
            heard = now;
        }
        lock.lock();
        const auto isWanted = [&] { return output.isCalled || output.isOver; };
        if (output.isPaused) {  // nothing is heard, and the machine can sleep
            output.change.wait(lock, isWanted);
            heard = SteadyClock::now();
        } else if (hasMusic || output.silent)
            output.change.wait_for(lock, BETWEEN_LOOKS, isWanted);
        else
            output.change.wait(lock, isWanted);
    }
}

void Change(bool State::* what) {
    State& output = Output();
    std::lock_guard lock(output.mutex);
    output.*what = true;
    output.change.notify_one();
}

void Start() {
    if (!Output().stepped) Output().thread = std::thread(KeepPlaying);
    // At the very end: clips and voices may live as long as the process.
    std::atexit([] {
        Change(&State::isOver);
        if (Output().thread.joinable()) Output().thread.join();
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
    alcMakeContextCurrent(alcCreateContext(output.device, format));
    Start();
}

}  // namespace

void SoundOutput::Open() {
    State& output = Output();
    if (output.device) return;
    output.device = alcOpenDevice(nullptr);
    ALCcontext* context = output.device ? alcCreateContext(output.device, nullptr) : nullptr;
    if (context && alcMakeContextCurrent(context)) return Start();
    Log::Info("This machine has no sound output; the game is silent");
    if (context) alcDestroyContext(context);
    if (output.device) alcCloseDevice(output.device);
    OpenSilent();
}

void SoundOutput::SetPaused(bool paused) {
    State& output = Output();
    if (!output.device || output.isPaused.exchange(paused) == paused) return;
    if (!paused) Wake();
    if (output.silent) return;
    paused ? alcDevicePauseSOFT(output.device) : alcDeviceResumeSOFT(output.device);
}

void SoundOutput::Wake() {
    Change(&State::isCalled);
}

void SoundOutput::UseMemory() {
    if (Output().device) return;
    Output().stepped = true;
    OpenSilent();
}

std::vector<float> SoundOutput::Advance(float seconds) {
    std::vector<float> heard;
    if (!Output().stepped) return heard;
    for (; seconds > 0; seconds -= STEP) {
        SoundStream::FeedAll();
        const float length = std::min(seconds, STEP);
        const std::vector<float> next =
            Output().isPaused ? std::vector<float>(SamplesIn(length)) : Mix(length);
        heard.insert(heard.end(), next.begin(), next.end());
    }
    return heard;
}
