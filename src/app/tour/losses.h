#pragma once

#include <mutex>
#include <string>

#include "engine/log.h"

// Hears, as long as it lives, what the game's log misses: bundles, assets, texts and rows of tables.
class Losses {
public:
    Losses();
    ~Losses();
    Losses(const Losses&) = delete;

    // The first one; empty while there is all.
    std::string First() const;

private:
    void Hear(const LogLine& line);

    mutable std::mutex mutex_;
    std::string first_;
    int number_;
};
