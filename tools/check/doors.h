#pragma once

#include <string>
#include <vector>

struct ContentPlan;

// Ways (Doorway) that would never be seen, because no scene and no menu makes the window that they lead into.
std::vector<std::string> CheckDoors(const ContentPlan& plan);
