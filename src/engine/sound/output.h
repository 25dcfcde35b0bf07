#pragma once

#include <vector>

// The machine's sound output, opened by whoever asks first. Machines without one get a silent output in
// which time passes all the same, so that voices play to their end.
class SoundOutput {
public:
    static void Open();
    // Lets a silent output catch up with the clock.
    static void KeepTime();

    // For tests: sound is mixed into memory and time passes only in Advance. Call it before the first voice.
    static void UseMemory();
    // Plays on for some seconds and answers what would have been heard, in 44,100 stereo pairs a second.
    static std::vector<float> Advance(float seconds);
};
