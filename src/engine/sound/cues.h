#pragma once

// The short sounds that the interface makes by itself.
enum class Cue { Click, Open, Close, Refusal, Coins, Reward, LevelUp, Summon };

// Filled in by the game, which knows the sounds; unset: silence.
inline void (*cuePlayer)(Cue cue) = nullptr;

inline void PlayCue(Cue cue) {
    if (cuePlayer) cuePlayer(cue);
}
