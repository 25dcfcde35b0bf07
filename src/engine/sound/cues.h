#pragma once

// The sounds that the interface makes by itself: those up to Coins are brief, the others are heard to their
// end.
enum class Cue { Click, Open, Close, Refusal, Coins, Reward, LevelUp, Summon };

// Filled in by the game, which knows the sounds; unset: silence.
inline void (*cuePlayer)(Cue cue) = nullptr;

inline void PlayCue(Cue cue) {
    if (cuePlayer) cuePlayer(cue);
}
