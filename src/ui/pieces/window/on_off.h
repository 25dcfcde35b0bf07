#pragma once

#include <array>

#include "engine/scene/object.h"
#include "engine/scene/ref.h"

// Shows the first object when something is on, and the second when it is off. Either may be missing.
inline void ShowPair(const std::array<Ref<Object>, 2>& pair, bool on) {
    if (pair[0]) pair[0]->SetActive(on);
    if (pair[1]) pair[1]->SetActive(!on);
}
