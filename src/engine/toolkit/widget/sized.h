#pragma once

#include <vector>

#include "engine/scene/component.h"

// Something with a size that others measure: a widget, a panel, or the cells of a grid. When that has
// changed, those hear of it at the end of the frame (Component::Resized) who stand on its object, who stand
// in it, down to the next widget or panel, and whoever has asked for it.
class Sized : public Component {
public:
    // Also when it comes into sight, or goes.
    void TellSizeTo(Component& listener) { listeners_.emplace_back(&listener); }

protected:
    void SizeChanged();
    void ComesOrGoes() {
        if (hasChangedUnseen_ || !listeners_.empty()) SizeChanged();
    }

private:
    friend class Toolkit;
    std::vector<Ref<Component>> listeners_;
    bool isTold_ = true;
    bool hasChangedUnseen_ = false;
};
