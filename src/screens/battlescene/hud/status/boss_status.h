#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class BattleBuffIcon;
class CellGrid;
class GaugeBar;
class Label;
class MagicBalls;
class PetData;
class ProgressBar;
class TargetBase;

// The panel of a boss, in the stage's place: name, life, gauges, studs, conditions and its skills.
class BossStatus : public Component {
public:
    void Init(const TargetBase& boss);
    void UpdateState(const TargetBase& boss, bool refreashBuff);
    void UpdateTimeBar(const TargetBase& boss);

private:
    void SetSkill(const PetData& boss);

    Ref<Label> _Name;
    Ref<GaugeBar> _HpBar;
    Ref<ProgressBar> _NormalTimeBar, _ActiveTimeBar;
    Ref<MagicBalls> _BallGrid;
    Ref<BattleBuffIcon> _BuffIcon;
    Ref<CellGrid> _Skills;
    Ref<Object> _TooltipPos;  // the upper right corner of what is said of a skill

    FIELDS(BossStatus, _Name, _HpBar, _NormalTimeBar, _ActiveTimeBar, _BallGrid, _BuffIcon, _Skills,
           _TooltipPos)
};
