#pragma once

#include <string>
#include <vector>

#include "tools/pack/sound/rate.h"
#include "tools/pack/sound/score.h"

// What a score sounds like, as stereo pairs from -1 to 1.
struct PlayedScore {
    std::vector<float> samples;
    int loopStart = -1;  // in pairs; below 0 it does not loop
    int loopEnd = 0;
};
PlayedScore PlayScore(const Score& score);

// The finished sound file (Ogg Vorbis) of a text in notation. Throws ContentFault.
std::string PlaySound(const std::string& text, const std::string& fileName);
