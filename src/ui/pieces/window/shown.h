#pragma once

#include <array>

#include "engine/scene/object.h"
#include "engine/scene/ref.h"
#include "engine/toolkit/widget/label.h"

// Shows or hides an object, or the one of a component, that a layout may lack.
inline void SetShown(const Ref<Object>& object, bool isShown) {
    if (object) object->SetActive(isShown);
}
template <class T>
void SetShown(const Ref<T>& component, bool isShown) {
    if (component) component->Owner().SetActive(isShown);
}

// For labels that not every layout has.
inline void SetText(const Ref<Label>& label, const std::string& text) {
    if (label) label->SetText(text);
}
// The same for those that are not there when there is nothing to say.
inline void SetTextIfAny(const Ref<Label>& label, const std::string& text) {
    SetText(label, text);
    SetShown(label, !text.empty());
}

// Shows the first object when something is on, and the second when it is off. Either may be missing.
inline void ShowPair(const std::array<Ref<Object>, 2>& pair, bool on) {
    SetShown(pair[0], on);
    SetShown(pair[1], !on);
}
