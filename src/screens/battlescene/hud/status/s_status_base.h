#pragma once

#include <optional>
#include <string>

#include "core/kinds.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class BattleBuffIcon;
class GaugeBar;
class Label;
class ProgressBar;
class Sprite;
class SummonerBase;

// The panel of a side's summoner: face, name, level, life, mana, shield, gauges and conditions. In the arena
// the mark of the league takes the place of the face.
class SStatusBase : public Component {
public:
    Data::ControlType controlType = Data::ControlType::Player;

    void Init(const SummonerBase& summoner);
    void UpdateState(const SummonerBase& summoner, bool refreshBuff);
    void UpdateTimeBar(const SummonerBase& summoner);
    // They stand at the summoner's place, and are hidden while it is out to strike.
    void ShowConditions(const SummonerBase& summoner, bool isShown);

private:
    void SetFace();
    void ShowManaChange(int now);

    Ref<GaugeBar> _Hp, _Mp;
    Ref<ProgressBar> _Shield, _AttackTimebar, _ActiveTimebar;
    Ref<Label> _Name, _Level;
    Ref<BattleBuffIcon> _BuffIcon;
    Ref<Object> _PlayerFace;
    Ref<Sprite> _Mark;
    Ref<Label> _MpGain, _MpLoss;  // on the bar, for a moment
    Ref<Object> _Focus;           // the summoner has focused: mana comes twice as fast
    std::optional<int> mana_;
    int manaChange_ = 0;  // as it is shown
    double manaChangedAt_ = 0;

    FIELDS(SStatusBase, controlType, _Hp, _Mp, _MpGain, _MpLoss, _Focus, _Shield, _AttackTimebar,
           _ActiveTimebar, _Name, _Level, _BuffIcon, _PlayerFace, _Mark)
};
