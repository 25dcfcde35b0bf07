#pragma once

#include <string>

// How the curve of difficulty feels: careers of three ways of playing, side by side, and who of a hundred
// players of different patience is still there. It holds each boss to what README.md of the tables aims at.
struct Curve {
    std::string content, accounts;  // folders
    int last = 0;                   // stage
    int seed = 1, careers = 16;     // of each way of playing
    int processes = 4;

    // Prints the table, and names what leaves its range. Answers whether all is as it should be.
    bool Print() const;
};
