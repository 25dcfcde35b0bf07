#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class BattleBuffIcon;
class Follow;
class GaugeBar;
class Label;
class MagicBalls;
class TargetBase;

// The gauges below a pet's foot: level, life and shield, how soon it strikes and uses its skill, its magic
// balls. The conditions stand beside its head.
class PetStatusWidget : public Component {
public:
    void Init(const TargetBase& pet);
    void UpdateState(const TargetBase& pet, bool refreashBuff);
    void UpdateTimeBar(const TargetBase& pet);
    // Steps aside, without forgetting anything.
    void SetVisible(bool isVisible);

private:
    Ref<Label> _Level, _HpText;
    Ref<GaugeBar> _HpBar, _Shield, _NormalTimeBar, _ActiveTimeBar;
    Ref<MagicBalls> _BallGrid;
    Ref<BattleBuffIcon> _BuffIcon;
    Ref<Follow> _FllowTarget, _HeadTarget;

    FIELDS(PetStatusWidget, _Level, _HpText, _HpBar, _Shield, _NormalTimeBar, _ActiveTimeBar, _BallGrid,
           _BuffIcon, _FllowTarget, _HeadTarget)
};
