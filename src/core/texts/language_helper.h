#pragma once

#include <string>

// The game's two-letter codes for the languages of a device.
namespace LanguageHelper {

// By the platform's number of the language; "EN" for numbers without a code.
std::string GetNationCode(int systemLanguage);
// Of this device.
std::string GetNationCode();

}  // namespace LanguageHelper
