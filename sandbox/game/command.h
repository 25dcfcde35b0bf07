#pragma once

#include <map>
#include <string>

#include "engine/record/json.h"
#include "sandbox/game/visit.h"
#include "sandbox/web/envelope.h"

// One command of the game server. It is written as a function that checks, charges and grants, and answers
// the record that the client reads, or nothing when the head says it all:
//
//     P_PET_LOCK_RESULT LockPet(GameVisit& visit, const P_PET_LOCK& ask) { ... }
//     const GameCommands PETS{Command<&LockPet>(), ...};
using GameCommand = std::string (*)(GameVisit& visit, const Envelope& envelope);
using GameCommands = std::map<HttpProtocol, GameCommand>;

namespace command {

// The members of an answer, without the head.
template <class Result>
std::string Members(const Result& result) {
    if constexpr (requires { typename Result::FieldsOwner; }) {
        const std::string text = WriteJson(result);
        return "," + text.substr(1, text.size() - 2);
    } else {
        return {};
    }
}

template <auto Function, class Result, class Packet>
std::string Run(GameVisit& visit, const Envelope& envelope) {
    Packet packet;
    if (!envelope.Read(packet)) Refuse("the request cannot be read", ERR_PARAMS);
    if constexpr (std::is_void_v<Result>) {
        Function(visit, packet);
        return {};
    } else {
        return Members(Function(visit, packet));
    }
}

template <auto Function, class Result, class Packet>
GameCommands::value_type Entry(Result (*)(GameVisit&, const Packet&)) {
    return {Packet::cmd, &Run<Function, Result, Packet>};
}

}  // namespace command

template <auto Function>
GameCommands::value_type Command() {
    return command::Entry<Function>(Function);
}
