#pragma once

#include <functional>
#include <string>
#include <vector>

#include "app/restless/known_things.h"

struct GameAccount;

// Compares all that the client and the server know of a player. After each request, and what follows from it,
// they must agree.
namespace Knowledge {

// One line for each thing, see KnownThings.
std::vector<std::string> OfServer(const GameAccount& account);
// The lines that only one of them has; empty when they agree.
std::string Difference(const GameAccount& account);

// Runs frames until no request is under way, nor any that follows from an answer.
void Settle(const std::function<void()>& frame);

}  // namespace Knowledge
