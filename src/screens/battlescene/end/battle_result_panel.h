#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "signals/battle.h"

namespace BattleUI {

class BattleLosePopup;
class BattleWinPopup;

// How a battle against monsters has ended, and what comes next: a retry in the same scene, by hand or by
// itself, the field, or the lobby.
class BattleResultPanel : public Component, public BattleResultPanelSignals {
public:
    // Null: lost. The `waited` seconds since the result was known are taken off the pause before it goes on
    // by itself.
    void Open(const BattleReward* reward, float waited = 0);
    // Back to where the battle was chosen. Nothing happens while no result is shown.
    void Close();

    void Frame() override;
    void Hidden() override;

private:
    void ShowLoss();
    void GoOnByItself(bool isWin, float waited);
    void ShowFinds();
    void RestartBattle();
    void RetryRefused();
    void ReBattle();
    void OnExit() { Close(); }  // by a name that no popup has
    void GoToLobby();
    void Hide();
    void HidePopups();

    Ref<BattleWinPopup> _BattleWinPopup;
    Ref<BattleLosePopup> _BattleLosePopup;
    bool isReBattle_ = false;  // a retry is under way

    FIELDS(BattleResultPanel, _BattleWinPopup, _BattleLosePopup)
    ACTIONS(BattleResultPanel, RestartBattle, OnExit, GoToLobby)
};

}  // namespace BattleUI
