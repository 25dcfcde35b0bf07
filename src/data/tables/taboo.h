#pragma once

#include <string>
#include <vector>

// One pattern for all words that chat hides; empty without any word. The words may be patterns themselves.
// One that is none, or that would match everywhere, hides just its own letters.
std::string TabooPattern(const std::vector<std::string>& words);
