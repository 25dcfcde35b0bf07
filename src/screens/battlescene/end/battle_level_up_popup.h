#pragma once

#include <array>
#include <vector>

#include "battle/around/battle_reward.h"
#include "engine/record/fields.h"
#include "engine/tween/tween.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/window/popup.h"

class Button;
class GaugeBar;
class Label;
class ModelStage;
class PetPortrait;

namespace BattleUI {

// One basic stat, old and new in a row.
class GrownStat : public Component {
public:
    // In thousandths, as they are stored. `delay` seconds later the new one jumps in.
    void Show(int before, int after, float delay);

private:
    Ref<Label> _Old, _New, _Gain;
    Ref<Object> _Place;

    FIELDS(GrownStat, _Old, _New, _Gain, _Place)
};

// Name, level and basic stats of a pet: as it was before a battle, and as it is some levels later.
class BattleCharaInfo : public Component {
public:
    void SetCompareState(const PetData& pet, const cexp_info& expInfo, int upLevel, float delay);

private:
    Ref<Label> _Name, _OldLevel, _Level, _LevelGain;
    std::array<Ref<GrownStat>, 5> _Stats;

    FIELDS(BattleCharaInfo, _Name, _OldLevel, _Level, _LevelGain, _Stats)
};

class GrownPet : public Component, public GridCell {
public:
    void Show(const ExpGain& grown, int level, bool isSelected);
    void Empty() override {}

private:
    Ref<PetPortrait> _Portrait;
    Ref<GaugeBar> _Exp;

    FIELDS(GrownPet, _Portrait, _Exp)
};

// The pets that have reached new levels, one of them large, and what each of those levels has given it.
class BattleLevelUpPopup : public Popup {
public:
    void Open(std::vector<ExpGain> pets, int first);
    Event<> closed;

    void Created() override;

private:
    void Opened() override;
    void Closed() override { closed(); }
    Cue OpeningCue() const override { return Cue::LevelUp; }

    void ShowPet(GrownPet& cell, int index);
    void SetCharacterInfo(int index);
    void SetAfterCharInfo(int index);
    void RunThroughLevels();
    void StandPet();
    void Jump(Object& figure);
    void BtnPrevInfo();
    void BtnNextInfo();

    Ref<CellGrid> _PetListView;
    Ref<BattleCharaInfo> _CharInfo;
    Ref<ModelStage> _Stage;
    Ref<Button> _Prev, _Next;
    std::vector<ExpGain> pets_;
    int selectedPet_ = 0;
    float arrives_ = 0;  // in so many seconds: nothing begins to count before it is there
    int index_ = 1;      // levels above the old one that are looked at
    Tween run_;          // through the levels

    FIELDS_OF(BattleLevelUpPopup, Popup, _PetListView, _CharInfo, _Stage, _Prev, _Next)
    ACTIONS_OF(BattleLevelUpPopup, Popup, BtnPrevInfo, BtnNextInfo)
};

}  // namespace BattleUI
