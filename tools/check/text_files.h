#pragma once

#include <string>
#include <string_view>

// Refuses a file of texts/ that nobody could use, by the field that names it in a layout: "moves" or "look".
// Throws ContentFault.
void CheckTextFile(std::string_view field, const std::string& file, const std::string& text);
