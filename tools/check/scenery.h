#pragma once

#include <string>
#include <vector>

class LayoutBook;

// Pictures that stand in the way on a map and would hide whoever is behind them.
std::vector<std::string> CheckScenery(const LayoutBook& layouts);
