#pragma once

#include <filesystem>

// The first journey of every player, from the start to the lobby, played by itself in both languages.
namespace Tour {

// Saves a picture of every screen on the way; throws when it cannot get on.
void Take(const std::filesystem::path& folder);

}  // namespace Tour
