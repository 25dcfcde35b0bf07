/*
 * Mixes the voices on an OpenAL loopback device, which renders only when it is asked to. Normally
 * a thread feeds the music and keeps a speaker open, and the speaker's callback pulls the mix. In
 * stepped mode there is no such thread, and Advance feeds and renders on the thread of its caller.
 * The mode is settled when Open makes the device, so UseMemory does nothing after that.
 */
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

#include "engine/sound/speaker.h"
#include "engine/sound/stream.h"

namespace {

using SteadyClock = std::chrono::steady_clock;

constexpr int RATE = Speaker::RATE;
constexpr auto BETWEEN_LOOKS = std::chrono::milliseconds(50);
constexpr float STEP = 0.2f;  // seconds; less than what music has ready

struct State {
    ALCdevice* mixer = nullptr;
    bool stepped = false;  // time passes only on request

    std::atomic<bool> isPaused = false;

    std::thread thread;
    std::mutex mutex;
    std::condition_variable change;
    bool isCalled = false;
    bool isOver = false;
};

State& Output() {
    // Never deleted, so it is still there for whatever runs late while the process ends.
    static auto& state = *new State;
    return state;
}

void MixInto(float* pairs, int count) {
    alcRenderSamplesSOFT(Output().mixer, pairs, count);
}

size_t SamplesIn(float seconds) {
    // Rounds to whole pairs before doubling: 0.2 seconds are 8820 pairs or 17640 floats.
    return 2 * size_t(std::max(0.0f, seconds) * RATE + 0.5f);
}
std::vector<float> Mix(float seconds) {
    std::vector<float> heard(SamplesIn(seconds));
    if (!heard.empty()) MixInto(heard.data(), int(heard.size() / 2));
    return heard;
}

void KeepPlaying() {
    State& output = Output();
    Speaker speaker(&MixInto);
    SteadyClock::time_point last = SteadyClock::now();
    for (std::unique_lock lock(output.mutex); !output.isOver;) {
        // Cleared before the feeding, not after it: a Wake that comes meanwhile sets it again, and
        // the wait below ends at once. The lock is let go as well, so that Wake need not wait for
        // the decoding.
        output.isCalled = false;
        lock.unlock();
        SoundStream::FeedAll();
        const SteadyClock::time_point now = SteadyClock::now();
        const bool isPaused = output.isPaused;
        if (isPaused)
            speaker.Close();
        else
            speaker.Keep(now);
        // Without a speaker nobody pulls the mix, so the time that went by is rendered here and
        // thrown away. One turn renders 0.2 seconds at most, so that a long delay does not run
        // past the music that is decoded.
        if (!isPaused && !speaker.IsOpen())
            Mix(std::min(std::chrono::duration<float>(now - last).count(), STEP));
        last = now;
        lock.lock();
        const auto isWanted = [&] { return output.isCalled || output.isOver; };
        if (isPaused)  // nothing is heard, and the machine can sleep
            output.change.wait(lock, isWanted);
        else
            output.change.wait_for(lock, BETWEEN_LOOKS, isWanted);
    }
}

// The flag is set under the mutex that the thread holds while it tests the flag, so no call is
// lost between that test and its sleep.
void Change(bool State::* what) {
    State& output = Output();
    std::lock_guard lock(output.mutex);
    output.*what = true;
    output.change.notify_one();
}

}  // namespace

void SoundOutput::Open() {
    State& output = Output();
    if (output.mixer) return;
    const ALCint format[] = {ALC_FORMAT_CHANNELS_SOFT,
                             ALC_STEREO_SOFT,
                             ALC_FORMAT_TYPE_SOFT,
                             ALC_FLOAT_SOFT,
                             ALC_FREQUENCY,
                             RATE,
                             ALC_OUTPUT_LIMITER_SOFT,
                             !output.stepped,  // who measures hears all
                             0};
    output.mixer = alcLoopbackOpenDeviceSOFT(nullptr);
    alcMakeContextCurrent(alcCreateContext(output.mixer, format));
    if (!output.stepped) output.thread = std::thread(KeepPlaying);
    // At the very end: clips and voices may live as long as the process.
    std::atexit([] {
        // The thread goes first, as it may still render or feed. Its end also destroys its Speaker
        // and with it the callback that uses the mixer; only then can context and device go.
        Change(&State::isOver);
        if (Output().thread.joinable()) Output().thread.join();
        ALCcontext* context = alcGetCurrentContext();
        alcMakeContextCurrent(nullptr);
        alcDestroyContext(context);
        alcCloseDevice(Output().mixer);
    });
}

void SoundOutput::SetPaused(bool paused) {
    // A paused thread sleeps without a time limit, so the call that ends the pause has to wake it.
    if (Output().isPaused.exchange(paused) != paused) Wake();
}

void SoundOutput::Wake() {
    Change(&State::isCalled);
}

void SoundOutput::UseMemory() {
    if (Output().mixer) return;
    Output().stepped = true;
    Open();
}

std::vector<float> SoundOutput::Advance(float seconds) {
    std::vector<float> heard;
    if (!Output().stepped) return heard;
    // Music is fed before each step: 0.5 seconds are rendered as 0.2, 0.2 and 0.1. In a pause the
    // same length of zeros is added and nothing is rendered, so the voices stay where they are.
    for (; seconds > 0; seconds -= STEP) {
        SoundStream::FeedAll();
        const float length = std::min(seconds, STEP);
        const std::vector<float> next =
            Output().isPaused ? std::vector<float>(SamplesIn(length)) : Mix(length);
        heard.insert(heard.end(), next.begin(), next.end());
    }
    return heard;
}
