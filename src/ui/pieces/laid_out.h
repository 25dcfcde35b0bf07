#pragma once

#include <optional>

// A length that a layout gives a piece, for code that changes it and comes back to it: the first one that it
// is asked with. So ask before the change.
class LaidOut {
public:
    float Keep(float now) {
        if (!length_) length_ = now;
        return *length_;
    }

private:
    std::optional<float> length_;
};
