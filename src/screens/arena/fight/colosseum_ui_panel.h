#pragma once

#include <array>

#include "battle/ground/turn.h"
#include "screens/battlescene/hud/battle_panel.h"

class CellGrid;
class Label;
class ModelStage;
class SpeedControl;
class WaveBanner;
class Widget;
struct P_PVP_BATTLE_END_RESULT;

namespace ColosseumUI {

class ColosseumResultPanel;

// What lies over a fight in the arena: who meets whom, the clock, by how much all damage has grown, the
// speed, and the way out.
class ColosseumUIPanel : public BattlePanel {
public:
    // Both summoners come and go, with their teams; then the fight begins.
    void TweenBattleStart();
    void ChangeUIBattleEnd();
    void ShowBattleEndPopup(GameState state, const P_PVP_BATTLE_END_RESULT& answer);
    // Gauges and clock, of which the result needs none.
    void HideHud();

    void Created() override;
    void Started() override;
    void Frame() override;

private:
    void TweenFinish();
    void ShowTeams();
    UpperPanels MeasureUpper() const override;
    std::string ExitQuestion() const override;
    void ExitBattle() override;

    Ref<Widget> _HudRoom;      // all but what covers the fight
    Ref<Object> _ButtonGroup;  // all that can be touched
    Ref<Object> _Rival;        // the opponent's panel
    Ref<Label> _DamageDecText, _PlayerName, _EnemyName;
    Ref<SpeedControl> _SpeedButton;
    Ref<WaveBanner> _WaveBanner;
    // The player's, the opponent's.
    std::array<Ref<CellGrid>, 2> _Teams;
    std::array<Ref<ModelStage>, 2> _Summoners;
    Ref<ColosseumResultPanel> _BattleResult;
    float shownFactor_ = -1;

    FIELDS_OF(ColosseumUIPanel, BattlePanel, _HudRoom, _ButtonGroup, _Rival, _DamageDecText, _PlayerName,
              _EnemyName, _SpeedButton, _WaveBanner, _Teams, _Summoners, _BattleResult)
};

}  // namespace ColosseumUI
