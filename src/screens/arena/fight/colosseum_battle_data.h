#pragma once

#include <cstdint>
#include <memory>

#include "core/kinds.h"
#include "ui/pieces/window/popup.h"

class CellGrid;
class GaugeBar;
class Label;
class PetPortrait;
class Sprite;
class StateBase;

namespace ColosseumUI {

// What a side has done in a fight.
struct BattleTotals {
    struct Column {
        int64_t total = 0, most = 0;  // all together, and one fighter
        void Add(int value);
    };
    Column attack, damage, heal;
    void Add(const StateBase& unit);
};

// What one fighter has dealt, taken and healed, and the share in what the side has done. The most of each is
// written large, nothing small.
class ColosseumMeta : public Component {
public:
    void Show(const StateBase& unit, const BattleTotals& totals);

private:
    Ref<GaugeBar> _Attack, _Damage, _Heal;

    FIELDS(ColosseumMeta, _Attack, _Damage, _Heal)
};

// The row of a summoner, with name and league.
class ColosseumSummonerMeta : public ColosseumMeta {
public:
    void SetSummoner(const std::string& name, const std::string& league);

private:
    Ref<Sprite> _Mark;
    Ref<Label> _Name;

    FIELDS_OF(ColosseumSummonerMeta, ColosseumMeta, _Mark, _Name)
};

class ColosseumPetMeta : public ColosseumMeta {
public:
    void SetPortrait(int idx, int level);

private:
    Ref<PetPortrait> _PetPortraitObj;
    Ref<Label> _Level;  // on its corner: the portrait is too small for a text of its own

    FIELDS_OF(ColosseumPetMeta, ColosseumMeta, _PetPortraitObj, _Level)
};

// The statistics of the fight that has just ended: both summoners with all pets of their decks.
class ColosseumBattleData : public Popup {
private:
    void Opened() override;
    void SetData(Data::ControlType side, ColosseumSummonerMeta* summoner, CellGrid* pets, Sprite& best) const;
    void OnClickOK() { Close(); }

    Ref<ColosseumSummonerMeta> _Player, _Enemy;
    Ref<CellGrid> _PlayerPetGrid, _EnemyPetGrid;
    Ref<Sprite> _PlayerWinLose, _EnemyWinLose;
    Ref<Sprite> _PlayerBest, _EnemyBest;  // the pet that has dealt most stands beside its team

    FIELDS_OF(ColosseumBattleData, Popup, _Player, _Enemy, _PlayerPetGrid, _EnemyPetGrid, _PlayerWinLose,
              _EnemyWinLose, _PlayerBest, _EnemyBest)
    ACTIONS_OF(ColosseumBattleData, Popup, OnClickOK)
};

}  // namespace ColosseumUI
