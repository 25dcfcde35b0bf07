#pragma once

#include <string>
#include <string_view>

// The key text of an enciphered file or table asset: it follows from the name alone, so that files
// written by one run, and tables packed elsewhere, can be read by every other.
std::string NameKey(std::string_view name);
