#pragma once

#include <array>

#include "engine/scene/object.h"
#include "engine/scene/ref.h"

// Shows or hides an object, or the one of a component, that a layout may lack.
inline void SetShown(const Ref<Object>& object, bool isShown) {
    if (object) object->SetActive(isShown);
}
template <class T>
void SetShown(const Ref<T>& component, bool isShown) {
    if (component) component->Owner().SetActive(isShown);
}

// Shows the first object when something is on, and the second when it is off. Either may be missing.
inline void ShowPair(const std::array<Ref<Object>, 2>& pair, bool on) {
    SetShown(pair[0], on);
    SetShown(pair[1], !on);
}
