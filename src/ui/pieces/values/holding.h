#pragma once

#include <cstddef>

// A button that goes on with its steps while it is held, and faster after a while.
class Holding {
public:
    // The first step comes with the press.
    void Press(bool down);
    // Asked once a frame: the next step is due.
    bool IsStepDue();

private:
    bool isPressed_ = false, isNew_ = false;
    float sinceStep_ = 0, sincePress_ = 0;
    size_t interval_ = 0;
};
