#pragma once

#include <cstdint>

// The machine's loudspeaker or whatever else one hears with. It may be unplugged while the game plays, and
// another may take its place.
class Speaker {
public:
    static constexpr int RATE = 44100;
    // Fills so many stereo pairs, on a thread of the speaker's own.
    using Source = void (*)(float* pairs, int count);

    explicit Speaker(Source source) : source_(source) {}
    ~Speaker() { Close(); }
    Speaker(const Speaker&) = delete;
    Speaker& operator=(const Speaker&) = delete;

    // Asks for sound from now on. False where there is none to be heard with.
    bool Open();
    void Close();
    bool IsOpen() const { return device_ != 0; }
    bool IsLost() const;

private:
    const Source source_;
    uint32_t device_ = 0;
};
