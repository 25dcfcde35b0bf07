#pragma once

#include <filesystem>
#include <functional>
#include <string>

class Player;
class Window;

namespace Tour {

// Films what `act` does, and so many seconds after it.
using Film = std::function<void(const char* name, double seconds, const std::function<void()>& act)>;

// For whoever changes how things move: plays what belongs to a stop from the lobby on and films it, 60 frames
// a second. Each film is a folder with every second frame as a picture, "0012.png", and "moves.txt", which
// tells frame by frame where things are that move. All stops stand in stops.cpp; an unknown one throws.
//
// Side by side they are best looked at as one sheet:
//
//     montage FOLDER/menu-opens/*.png -resize 25% -tile 6x -geometry +4+4 sheet.png
void TakeFilms(Player& player, Window& window, const std::filesystem::path& folder, const std::string& stop);

}  // namespace Tour
