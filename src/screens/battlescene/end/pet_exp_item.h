#pragma once

#include "battle/around/battle_reward.h"
#include "engine/record/fields.h"
#include "ui/pieces/list/cell_grid.h"

class Label;
class PetPortrait;
class TweenSlider;

namespace BattleUI {

// Somebody who fought, with the bar of experience. It fills from where it was, once more for each level that
// was reached.
class PetExpItem : public Component, public GridCell {
public:
    void SetExpInfo(const ExpGain& gain);

    void Empty() override;

private:
    void PlayExpSliderAni();
    void ExpSliderFnish();
    void SetLevel(int level);

    Ref<PetPortrait> _Portrait;
    Ref<Label> _Level, _GetExpLabel;
    Ref<Object> _LevelUpLabel;
    Ref<TweenSlider> _ExpSlider;
    ExpGain gain_;
    int currentLoop_ = 0;  // levels that the bar has passed

    FIELDS(PetExpItem, _Portrait, _Level, _GetExpLabel, _LevelUpLabel, _ExpSlider)
    ACTIONS(PetExpItem, ExpSliderFnish)
};

}  // namespace BattleUI
