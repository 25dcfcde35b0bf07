#pragma once

constexpr int SOUND_RATE = 44100;  // samples a second of all that is played
