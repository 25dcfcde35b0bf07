#pragma once

#include <string>

// What the altars ask of a pet, line by line, as display texts. Empty where nothing is asked.
std::string NeedsOfEvolution(int grade);
std::string NeedsOfRebirth(int grade);
std::string NeedsOfVariation();
