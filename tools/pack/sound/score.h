#pragma once

#include <optional>
#include <string>
#include <vector>

#include "tools/pack/sound/instruments.h"

// A note with its time in beats. It glides from its first pitch to its last (both in half tones, 69 is
// the concert pitch).
struct ScoreNote {
    double start = 0;
    double length = 1;
    float from = 69;
    float to = 69;
    float loudness = 1;
};

struct ScorePart {
    Instrument instrument;
    float volume = 0.5f;
    float pan = 0;  // -1 is left, 1 is right
    std::vector<ScoreNote> notes;
};

// A piece of music or an effect as it is written (the notation: content/README.md).
struct Score {
    double tempo = 60;  // beats a minute
    std::optional<float>
        level;  // how loud it is, in LUFS: an effect's loudest tenth of a second, all of music
    float echo = 0;
    double loopStart = -1;  // in beats; below 0 it does not loop
    double length = 0;      // in beats, without what rings on
    std::vector<ScorePart> parts;
};

// Throws ContentFault.
Score ReadScore(const std::string& text, const std::string& fileName);
