#pragma once

#include "engine/scene/component.h"

// After the battle, face to face with a young monster: feed it, try to capture it, or let it go.
class BattleUICapture : public Component {
public:
    void EnableButton(bool /*isEnable*/) {}
    void RefreshCaptureInfo() {}
    void StopAutoCapter() {}
    void Init() {}
};
