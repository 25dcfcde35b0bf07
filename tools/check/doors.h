#pragma once

#include <string>
#include <vector>

class LayoutBook;

// Ways (Doorway) that would never be seen, because no scene and no menu makes the window that they lead into,
// and windows of the menu that would have no screen to lie on.
std::vector<std::string> CheckDoors(const LayoutBook& layouts);
