#pragma once

#include <set>
#include <string>

// What somebody finds who looks at the phone for a moment, one line for each thing: what is to be read, what
// is pictured, what answers a touch, where the summoner stands, and whoever fights, with life and mana.
class Outlook {
public:
    // To be repeated while things move: what was there each time is told from what only passed by.
    void Look();
    // What was there all the time for one of them, and never for the other. Empty when there is no such
    // thing.
    std::string DifferenceTo(const Outlook& other) const;

private:
    std::set<std::string> always_, sometimes_;
};
