#pragma once

#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class BattleBuffIcon;
class Follow;
class GaugeBar;
class Label;
class MagicBalls;
class TargetBase;
class UnitModel;

// The strip below a pet's foot: its magic balls, level, life and shield, how soon it strikes and uses its
// skill. The conditions stand behind its head. All of it stays at the pet's place, whatever the pet does.
class PetStatusWidget : public Component {
public:
    void Init(const TargetBase& pet);
    void UpdateState(const TargetBase& pet, bool refreshBuff);
    void UpdateTimeBar(const TargetBase& pet);
    // The pet is out to strike: a thin ring keeps its place.
    void SetAway(bool isAway);

    void Created() override;
    void Frame() override;

private:
    void Come();
    void SetShort(bool isShort);
    // Life and all that goes with it take the place of the level by this share.
    void Widen(float share);
    // However large that is seen.
    void StandOnTheRim();

    Ref<Label> _Level, _HpText;
    Ref<GaugeBar> _HpBar, _Shield, _NormalTimeBar, _ActiveTimeBar;
    Ref<MagicBalls> _BallGrid;
    Ref<BattleBuffIcon> _BuffIcon;
    Ref<Follow> _FllowTarget;
    Ref<Object> _Ring;
    Ref<UnitModel> body_;
    Vec3 place_{0};
    int life_ = 0;
    float sinceLifeChanged_ = 0;  // seconds
    bool isShort_ = false;        // where places are close together
    float wide_ = 0;              // see Widen
    // Of life, as long as the level stands beside it: its ends, how much less the shield takes, and how far
    // the gauges below it are apart.
    float start_ = 0, end_ = 0, rims_ = 0, apart_ = 0;

    FIELDS(PetStatusWidget, _Level, _HpText, _HpBar, _Shield, _NormalTimeBar, _ActiveTimeBar, _BallGrid,
           _BuffIcon, _FllowTarget, _Ring)
};
