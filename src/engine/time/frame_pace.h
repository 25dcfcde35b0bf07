#pragma once

#include <algorithm>
#include <chrono>
#include <thread>

// When the next frame begins, and which frames are drawn:
//
//     for (FramePace pace;; pace.Wait(rate, hurry)) {
//         world.RunFrame();
//         if (pace.IsPictureDue(hurry)) Draw();
//     }
//
// In a hurry, while the player waits for servers or for a scene, frames follow each other at once; there are
// no more pictures than usual.
class FramePace {
public:
    bool IsPictureDue(bool hurry) const { return !hurry || Clock::now() >= next_; }

    // Does not make up for frames that were late.
    void Wait(int framesPerSecond, bool hurry) {
        const Clock::duration length = std::chrono::duration_cast<Clock::duration>(
            std::chrono::duration<double>(1.0 / std::max(framesPerSecond, 1)));
        const Clock::time_point now = Clock::now();
        if (hurry) {
            if (now >= next_) next_ = now + length;
            return std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        next_ = std::max(next_ + length, now);
        std::this_thread::sleep_until(next_ - DISPLAY);
    }

private:
    using Clock = std::chrono::steady_clock;
    // A display that shows only every so many frames a second does the last bit of waiting.
    static constexpr auto DISPLAY = std::chrono::milliseconds(2);
    Clock::time_point next_;
};
