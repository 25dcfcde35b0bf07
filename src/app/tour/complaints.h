#pragma once

#include <mutex>
#include <string>

#include "engine/log.h"

// Hears, as long as it lives, every warning and error of the game's log, but for what the game mends by
// itself, such as a request that it sends again.
class Complaints {
public:
    Complaints();
    ~Complaints();
    Complaints(const Complaints&) = delete;

    // Each start of the game lets only errors through; from now on there are warnings, too.
    void Listen() const { Log::SetLowest(LogLevel::Warning); }
    // The first one; empty while there is none.
    std::string First() const;

private:
    void Hear(const LogLine& line);

    mutable std::mutex mutex_;
    std::string first_;
    int number_;
};
