#pragma once

#include <string>
#include <vector>

struct ContentPlan;
class LayoutBook;

// A turn stays open while anything flies. Flights must be over by the time at which the one who sent them has
// finished the move, even across the whole board, else every such attack makes the battle wait.
std::vector<std::string> CheckFlights(const ContentPlan& plan, const LayoutBook& layouts);
