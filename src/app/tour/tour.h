#pragma once

#include <filesystem>
#include <functional>
#include <string>

#include "app/pictures.h"

class Player;

// The game played by itself: the first journey of every player, from the start to the
// lobby, and then a look at all screens with a player who has come far.
namespace Tour {

// So many tours, side by side, see all that one sees.
constexpr int SHARES = 4;

struct Plan {
    std::string language = "KO";  // or EN
    std::string player;           // a ready-made one, without the first journey
    std::string only;             // one stop, without all others
    int share = 0;                // from 1 on; 0: all of them
    std::string film;             // only films of how things move, see film/film.h
    Pictures::Shape shape = Pictures::SHAPES[0];
    bool isSeen = true;  // else nothing is drawn
    std::function<void()> eachFrame;
};
// Saves a picture of every screen on the way; throws when it cannot get on.
void Take(const std::filesystem::path& folder, const Plan& plan);

// From now on the game runs on a device where this player of the servers is signed in.
void UseDeviceOf(const std::string& player, const std::filesystem::path& device);

// From the title of a player who is signed in to the lobby. What is missing comes on the way.
void GoToLobby(Player& player);

}  // namespace Tour
