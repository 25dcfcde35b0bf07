#pragma once

#include "engine/scene/component.h"

// The scene in which stage battles run: it stands the map of the coming battle up and lets the battle begin.
class BattleBridge : public Component {
public:
    void Created() override;
    void Started() override;
};
