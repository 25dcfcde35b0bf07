#pragma once

#include <array>

#include "battle/around/battle_reward.h"
#include "engine/record/fields.h"
#include "signals/battle.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/window/popup.h"

class ItemPortrait;
class Label;
class ModelStage;
class Panel;
class PetPortrait;
class UILabelLocalize;
class Widget;

namespace BattleUI {

class BattleLevelUpPopup;
class PetExpItem;
class ResultButtons;

// A find: a thing, or the young monster that was caught.
class FoundCell : public Component, public GridCell {
public:
    void Show(const std::shared_ptr<Data::ItemDataBase>& item);
    void Show(const std::shared_ptr<PetData>& pet);
    void Empty() override {}

private:
    Ref<ItemPortrait> _Item;
    Ref<PetPortrait> _Pet;

    FIELDS(FoundCell, _Item, _Pet)
};

// What a won battle has brought: experience and money, everybody's bar as it fills, and goods. Whoever has
// reached a new level can be looked at more closely.
class BattleWinPopup : public Popup, public BattleWinPopupSignals {
public:
    void Open(const BattleReward& reward);
    void CloseLevelUps();

    void Created() override;
    void Frame() override;

private:
    void Opened() override;
    void Closed() override;
    void ShareHeight(int finds) const;
    void ShowWinners() const;
    void ShowFighter(PetExpItem& row, int index);
    void ShowFind(FoundCell& cell, int index);
    void ItemTouch(int index);
    void OpenBattleLevelUpPopup(int first);
    // New levels have the stage for themselves meanwhile.
    void SetSeen(bool isSeen);
    void Return();

    Ref<UILabelLocalize> _Title;
    Ref<Label> _ExpLabel, _ShareLabel, _GoldLabel;
    Ref<CellGrid> _PetListView, _ItemListView;
    Ref<Widget> _Letter;  // with what everybody has learnt; only as high as that
    Ref<Object> _NothingFound;
    Ref<UILabelLocalize> _NothingText;
    Ref<ResultButtons> _ButtonGrid;
    Ref<BattleLevelUpPopup> _BattleLevelUpPopup;
    Ref<ModelStage> _SummonerStage, _PetStage;
    std::array<Ref<Panel>, 2> _Sheets;  // all of it
    BattleReward reward_;
    std::vector<ExpGain> fighters_;  // the summoner first

    FIELDS_OF(BattleWinPopup, Popup, _Title, _ExpLabel, _ShareLabel, _GoldLabel, _PetListView, _ItemListView,
              _Letter, _NothingFound, _NothingText, _ButtonGrid, _BattleLevelUpPopup, _SummonerStage,
              _PetStage, _Sheets)
};

}  // namespace BattleUI
