#pragma once

#include <chrono>
#include <cstdint>
#include <optional>

// The machine's loudspeaker or whatever else one hears with. It may come late, as after a call, or be
// unplugged while the game plays, and another may take its place.
class Speaker {
public:
    static constexpr int RATE = 44100;
    // Fills so many stereo pairs, on a thread of the speaker's own.
    using Source = void (*)(float* pairs, int count);

    explicit Speaker(Source source) : source_(source) {}
    ~Speaker() { Close(); }
    Speaker(const Speaker&) = delete;
    Speaker& operator=(const Speaker&) = delete;

    using Moment = std::chrono::steady_clock::time_point;
    // Asks for sound from now on. Called all the time: it looks for a speaker again when there is none.
    void Keep(Moment now);
    void Close();
    bool IsOpen() const { return device_ != 0; }

private:
    bool Open();
    bool IsLost() const;

    const Source source_;
    uint32_t device_ = 0;
    std::optional<Moment> tried_;  // when there was none
    bool wasHeard_ = false;
    bool isTold_ = false;
};
