#pragma once

#include <string>

#include "app/tour/film/film.h"

namespace Tour {

// What is worth a film, from the lobby on.
using FilmStop = void (*)(Player& player, const Film& film);
// Throws, and names them all, when there is no such stop.
FilmStop FilmStopNamed(const std::string& name);

}  // namespace Tour
