#pragma once

#include <string>

// Who fights whom in an arena battle without a picture: two accounts of a server that runs.
namespace ArenaVisit {

// Signs in as `account` and brings its player into the model, with the arena's team, and the rival whom the
// ranking calls `rival`, in either language, into ColosseumManager. No ticket is spent. Throws a
// std::runtime_error when one of them cannot be had.
void Read(const std::string& server, const std::string& account, const std::string& rival);

}  // namespace ArenaVisit
