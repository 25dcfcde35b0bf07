#pragma once

#include <string>
#include <vector>

class LayoutBook;

// What shows that a list goes on, its bar or its arrows, and does not stand right behind one.
std::vector<std::string> CheckLists(const LayoutBook& layouts);
