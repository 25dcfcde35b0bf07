#pragma once

#include <array>

#include "battle/ground/turn.h"
#include "net/commands/battle.h"
#include "ui/pieces/window/popup.h"

class Label;
class ModelStage;
class Sprite;

namespace ColosseumUI {

class ColosseumBattleData;

// The player's league has changed.
class ColosseumRankChange : public Popup {
public:
    void Open(int preLP, int nextLP, bool isRankUp);

private:
    void OnClickOk() { Close(); }

    Ref<Sprite> _RankMark;  // of the new league
    Ref<Label> _PreRankText, _NextRankText, _UpDown;
    Ref<Object> _Celebration;

    FIELDS_OF(ColosseumRankChange, Popup, _RankMark, _PreRankText, _NextRankText, _UpDown, _Celebration)
    ACTIONS_OF(ColosseumRankChange, Popup, OnClickOk)
};

// How a fight in the arena has ended, and what it has done to the player's standing. From here the player
// goes back to the arena.
class ColosseumResultPanel : public Popup {
public:
    // In a moment: first one sees the beaten summoner tip over.
    void Open(GameState state, const P_PVP_BATTLE_END_RESULT& answer);

private:
    void Appear();
    void Opened() override;
    void ShowRankChange();
    void OnClickOK();
    void OnClickBattleData();

    std::array<Ref<Object>, 3> _ResultMark;  // won, lost, drawn
    Ref<Object> _Celebration;
    std::array<Ref<Object>, 2> _Gloom;  // over the player, over the opponent
    Ref<Sprite> _League;
    Ref<Label> _ResultLP;
    Ref<ModelStage> _PlayerStage, _EnemyStage;
    Ref<ColosseumBattleData> _BattleData;
    Ref<ColosseumRankChange> _RankChagePanel;
    GameState state_{};
    P_PVP_BATTLE_END_RESULT answer_;

    FIELDS_OF(ColosseumResultPanel, Popup, _ResultMark, _Celebration, _Gloom, _League, _ResultLP,
              _PlayerStage, _EnemyStage, _BattleData, _RankChagePanel)
    ACTIONS_OF(ColosseumResultPanel, Popup, OnClickOK, OnClickBattleData)
};

}  // namespace ColosseumUI
