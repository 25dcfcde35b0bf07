#pragma once

#include "engine/scene/tasks/task.h"

// How long a download waits before it is tried once more: the network gets a moment, a longer one each time.
inline WaitUntil BeforeNextAttempt(int failures) {
    constexpr float FIRST = 0.5f;
    return Seconds(FIRST * static_cast<float>(1 << (failures - 1)), TimeKind::Unscaled);
}
