#pragma once

#include <vector>

#include "engine/scene/component.h"

// Something with a size that others measure: a widget, a panel, or the cells of a grid. When that has
// changed, those hear of it at the end of the frame (Component::Resized) who stand on its object, who stand
// in it, down to and with the next widget or panel, and whoever has asked for it. Of the cells of a grid only
// those hear who have asked. Whoever is hidden then hears nothing: measure in Shown, too.
class Sized : public Component {
public:
    // Of a widget also when it comes into sight, or goes.
    void TellSizeTo(Component& listener) { listeners_.emplace_back(&listener); }

    ~Sized() override;

protected:
    void SizeChanged();
    void ComesOrGoes() {
        if (hasChangedUnseen_ || !listeners_.empty()) SizeChanged();
    }

private:
    friend class Toolkit;
    // Those in it measure themselves from it.
    virtual bool HasOwnSize() const { return true; }

    std::vector<Ref<Component>> listeners_;
    bool isTold_ = true;             // false: it waits for the end of the frame
    bool hasChangedUnseen_ = false;  // those in it were hidden, too, and hear of it when it comes into sight
};
