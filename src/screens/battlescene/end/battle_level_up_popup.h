#pragma once

#include <vector>

#include "battle/around/battle_reward.h"
#include "engine/record/fields.h"
#include "ui/pieces/window/popup.h"

class CellGrid;
class Label;
class PetPortrait;

namespace BattleUI {

// Name, level and basic stats of a pet as it was before a battle, or as it is some levels later, with what it
// has gained.
class BattleCharaInfo : public Component {
public:
    void SetBattleCharaInfo(const PetData& pet, const cexp_info& expInfo);
    void SetCompareState(const PetData& pet, const cexp_info& expInfo, int upLevel);

private:
    Ref<Label> _Name, _Level, _STR, _ITL, _CON, _AGI, _DEF;

    FIELDS(BattleCharaInfo, _Name, _Level, _STR, _ITL, _CON, _AGI, _DEF)
};

// The pets that have reached new levels, and what each of those levels has given them.
class BattleLevelUpPopup : public Popup {
public:
    void Open(std::vector<ExpGain> pets, int first);

    void Created() override;

private:
    void Opened() override;
    Cue OpeningCue() const override { return Cue::LevelUp; }

    void ShowPet(PetPortrait& cell, int index);
    void SetCharacterInfo(int index);
    void SetAfterCharInfo();
    void BtnPrevInfo();
    void BtnNextInfo();

    Ref<CellGrid> _PetListView;
    Ref<BattleCharaInfo> _BeforeCharInfo, _AfterCharInfo;
    Ref<Object> _Prev, _Next;
    std::vector<ExpGain> pets_;
    int _SelectedPet = 0;
    int _Index = 1;  // levels above the old one that are looked at

    FIELDS_OF(BattleLevelUpPopup, Popup, _PetListView, _BeforeCharInfo, _AfterCharInfo, _Prev, _Next)
    ACTIONS_OF(BattleLevelUpPopup, Popup, BtnPrevInfo, BtnNextInfo)
};

}  // namespace BattleUI
