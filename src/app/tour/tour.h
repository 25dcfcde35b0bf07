#pragma once

#include <filesystem>
#include <string>

class Player;

// The game played by itself: the first journey of every player, from the start to the
// lobby, and then a look at all screens with a player who has come far.
namespace Tour {

// Saves a picture of every screen on the way; throws when it cannot get on. The language is KO or EN. With
// the name of a ready-made player the first journey is left out, with that of a stop all others.
void Take(const std::filesystem::path& folder, const std::string& language, const std::string& player,
          const std::string& only = "");

// From now on the game runs on a device where this player of the servers is signed in.
void UseDeviceOf(const std::string& player, const std::filesystem::path& device);

// From the title of a player who is signed in to the lobby. What is missing comes on the way.
void GoToLobby(Player& player);

}  // namespace Tour
