#pragma once

#include "engine/scene/component.h"

class TargetBase;

// All that changes a unit at the moment, in three lists. Opens when somebody touches the unit.
class BattleBuffList : public Component {
public:
    void Show(TargetBase* /*unit*/) {}
    void Hide() {}
};
