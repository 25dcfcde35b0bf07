#pragma once

#include <vector>

#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/component.h"

class BattleBuffIcon;
class CellGrid;
class GaugeBar;
class Label;
class MagicBalls;
class PetData;
class ProgressBar;
class Sprite;
class TargetBase;

// The panel of a boss, in the stage's place: name, life, gauges, studs, conditions and its skills. Of several
// it shows the one who came last.
class BossStatus : public Component {
public:
    void Init(const TargetBase& boss);
    void UpdateState(const TargetBase& boss, bool refreshBuff);
    void UpdateTimeBar(const TargetBase& boss);
    // They stand at the boss's place, and are hidden while it is out to strike.
    void ShowConditions(const TargetBase& boss, bool isShown);
    void Leave(const TargetBase& boss);

    Event<> gone;  // the last one has left

private:
    void Show(const TargetBase& boss);
    bool IsOf(const TargetBase& boss) const { return !bosses_.empty() && bosses_.back() == &boss; }
    void SetSkill(const PetData& boss);

    Ref<Label> _Name;
    Ref<Sprite> _Elemental;
    Ref<GaugeBar> _HpBar;
    Ref<ProgressBar> _NormalTimeBar, _ActiveTimeBar;
    Ref<MagicBalls> _BallGrid;
    Ref<BattleBuffIcon> _BuffIcon;
    Ref<CellGrid> _Skills;
    Ref<Object> _TooltipPos;  // the upper right corner of what is said of a skill
    std::vector<const TargetBase*> bosses_;

    FIELDS(BossStatus, _Name, _Elemental, _HpBar, _NormalTimeBar, _ActiveTimeBar, _BallGrid, _BuffIcon,
           _Skills, _TooltipPos)
};
