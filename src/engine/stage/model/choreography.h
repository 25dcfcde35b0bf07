#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/stage/model/pose.h"
#include "engine/tween/animation.h"

// Which move a card makes in a state of its animation.
struct StateMove {
    std::string state;
    std::string move;     // a name of Move
    std::string prelude;  // another one in its place, in the first round of a state that loops
    float strength = 1;
    Move kind = Move::Still, preludeKind = Move::Still;  // the same, once read

    bool HasPrelude() const { return !prelude.empty(); }
    FIELDS(StateMove, state, move, prelude, strength)
};

// Everything a kind of model can do: its animation states with their lengths and events, as the rules of
// the game need them, and the moves that show them. Stands in the content as a text asset.
struct Choreography : AnimationSet {
    std::vector<StateMove> moves;

    // The move of a state; null: it stands still.
    const StateMove* MoveFor(std::string_view state) const;

    static std::shared_ptr<const Choreography> Read(std::string_view json, std::string* error = nullptr);
    // From the loaded bundles; null, and logged once, when it is missing or damaged.
    static std::shared_ptr<const Choreography> Named(std::string_view name);

    FIELDS_OF(Choreography, AnimationSet, moves)
};
