/*
 * Reads a text file as the type that its field in a layout calls for, and throws at the first
 * fault. For moves it also checks the links both ways: each state needs a move that shows it, and
 * each move needs its state. The line in the fault is found by the entry's place in the JSON.
 */
#include "tools/check/text_files.h"

#include "battle/look/unit_model.h"
#include "engine/stage/model/choreography.h"
#include "engine/stage/world/backdrop.h"
#include "tools/pack/json_file.h"

namespace {

// What is wrong with a state, or an empty text.
std::string FaultOf(const AnimationState& state, const Choreography& moves) {
    if (!moves.MoveFor(state.name)) return "no move shows it";
    // Only attack states have to carry events; for others a move is enough.
    if (!IsAttackState(state.name)) return "";
    int blows = 0;
    float last = 0;
    for (const AnimationEvent& event : state.events) {
        if (event.name != "Action") continue;
        // Compares and counts in one step: the numbers 0, 1, 2 pass, while 0, 2 fails at the
        // second event.
        if (event.number != blows++) return "its events \"Action\" are numbered from 0 on";
        // As the last time starts at 0, an event at 0 fails too; one exactly at the end passes.
        // With a length of 1.2, the times 0.4 and 1.2 are fine, 0.4 and 0.4 are not.
        if (event.time <= last || event.time > state.length)
            return "its events \"Action\" follow each other before its end";
        last = event.time;
    }
    return blows > 0 ? "" : "a blow without an event \"Action\" does nothing";
}

std::string FaultOf(const StateMove& move, const Choreography& moves) {
    if (!moves.Find(move.state)) return "there is no such state";
    // Either name may be empty, but one that is given must be a value of Move.
    for (const std::string& name : {move.move, move.prelude})
        if (!name.empty() && !EnumValue<Move>(name)) return "there is no move " + name;
    return "";
}

void CheckMoves(const std::string& file, const std::string& text) {
    const auto moves = ReadJsonFile<Choreography>(file, text);
    const JsonPlaces places(text);
    // The type of the entries picks the matching FaultOf, and the member pointer tells which field
    // names the entry in the message.
    auto check = [&](const std::string& list, const auto& entries, auto name) {
        for (size_t i = 0; i < entries.size(); ++i)
            if (const std::string fault = FaultOf(entries[i], moves); !fault.empty())
                throw ContentFault(file, places.LineOf(list + "." + std::to_string(i)),
                                   entries[i].*name + ": " + fault);
    };
    check("states", moves.states, &AnimationState::name);
    check("moves", moves.moves, &StateMove::state);
    if (!moves.Find(moves.idle))
        throw ContentFault(file, places.LineOf("idle"), "there is no state " + moves.idle);
}

}  // namespace

void CheckTextFile(std::string_view field, const std::string& file, const std::string& text) {
    if (field == "moves") CheckMoves(file, text);
    // The result is dropped, since reading it is the whole check. Any other field passes
    // unchecked.
    if (field == "look") ReadJsonFile<BackdropLook>(file, text);
}
