#pragma once

#include <vector>

// Where all voices are mixed, opened by whoever asks first. A thread of its own keeps the music going, and
// finds a speaker that comes late or again. Without any, time passes all the same: voices play to their end.
class SoundOutput {
public:
    static void Open();
    // Silence, while all that plays keeps its place.
    static void SetPaused(bool paused);
    // There is new music to decode.
    static void Wake();

    // For tests: sound is mixed into memory and time passes only in Advance. Call it before the first voice.
    static void UseMemory();
    // Plays on for some seconds and answers what would have been heard, in 44,100 stereo pairs a second.
    static std::vector<float> Advance(float seconds);
};
