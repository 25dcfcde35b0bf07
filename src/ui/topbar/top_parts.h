#pragma once

#include <string>

#include "engine/scene/component.h"

// What the top bar knows only by this much. Its layout may lack either.

// Level, name and points of the player.
class PlayerGroupView : public Component {
public:
    virtual void RefreshPlayerGroup() = 0;
};

// The help page of a window, found by the window's title.
class PageTutorialWindow : public Component {
public:
    virtual void Open(const std::string& name) = 0;
};
