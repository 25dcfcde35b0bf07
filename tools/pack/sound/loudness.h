#pragma once

#include <span>
#include <vector>

// How loud stereo pairs of SOUND_RATE sound to the ear, in LUFS (ITU-R BS.1770): 6 less is half the pressure.
// They may come bit by bit.
class LoudnessMeter {
public:
    explicit LoudnessMeter(std::span<const float> samples = {}) { Add(samples); }
    void Add(std::span<const float> samples);
    // Of all that is not silence: what counts for music.
    float Mean() const;
    // Of the loudest moment of such a length. For an effect it is a tenth of a second: a longer one lifts
    // whatever is short.
    float Loudest(float seconds) const;

private:
    // One after the other.
    struct Filter {
        double b0, b1, b2, a1, a2;
        double held1 = 0, held2 = 0;
        double Run(double in);
    };
    static Filter Head();
    static Filter Ear();
    // The power of each moment of such a length.
    std::vector<double> Moments(float seconds) const;

    struct Side {
        Filter head = Head(), ear = Ear();
    };
    Side sides_[2];
    size_t count_ = 0;           // samples so far
    std::vector<double> steps_;  // the power of each
};
