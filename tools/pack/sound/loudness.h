#pragma once

#include <vector>

// How loud stereo pairs of SOUND_RATE sound to the ear, in LUFS (ITU-R BS.1770): 6 less is half the pressure.
struct Loudness {
    float mean;     // of all that is not silence: what counts for music
    float loudest;  // of the loudest 0.4 seconds: what counts for an effect
};
Loudness MeasureLoudness(const std::vector<float>& samples);
