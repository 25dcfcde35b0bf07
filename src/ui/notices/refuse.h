#pragma once

#include <string_view>

// Tells the player in a yellow floating line why something does not work. Takes the source text.
void Refuse(std::string_view source);
