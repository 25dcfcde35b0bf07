#pragma once

#include <string>

#include "engine/scene/component.h"

// The help page of a window, found by the window's title. The top bar knows it only by this much.
class PageTutorialWindow : public Component {
public:
    virtual void Open(const std::string& name) = 0;
};
