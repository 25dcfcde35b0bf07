#pragma once

#include <string_view>
#include <vector>

// How an instrument of the paper theatre sounds: what touches it, the tones that make up a note, how it
// starts and how it fades.
struct Instrument {
    struct Partial {
        float ratio;  // of the note's pitch
        float level;
        float fading;  // how many times faster than the note it dies away
    };
    std::vector<Partial> partials;
    float attack = 0.003f;    // seconds until it is at its loudest
    float decay = 1;          // seconds in which a third is left; 0 holds as long as the note lasts
    float release = 0.15f;    // the same, after the note's end
    float vibrato = 0;        // in half tones
    float noise = 0;          // level of noise around the pitch
    float noiseWidth = 0.5f;  // 0 whistles, 1 rushes
    bool grains = false;      // the noise crackles, as paper does
    float touch = 0;          // level of the finger, mallet or pin that is heard first...
    float touchPitch = 3600;  // ... and where, in hertz
    float body = 0;           // how much of the wood around the strings is heard
    float drop = 0;           // half tones that the pitch falls at the start, as drums do
    float dropTime = 0.03f;
};

// Null when there is none of that name.
const Instrument* FindInstrument(std::string_view name);
