#pragma once

#include <string>
#include <vector>

// One of the battles against monsters that the tables know.
struct KnownBattle {
    int battle = 0;  // key of its battle row or of its labyrinth floor
    const char* kind = "";
    std::string name;  // of its stage, as the tables write it
    std::string map;

    static std::vector<KnownBattle> All();
    // Empty for an unknown one.
    static KnownBattle Of(int battle);
};
