#pragma once

#include "engine/scene/component.h"

// An effect that plays on the stage.
class EffectBase : public Component {
public:
    // Nothing new comes; what flies ends by itself.
    void StopPlay();
};
