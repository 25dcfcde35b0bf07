#pragma once

#include <cstdint>

#include "screens/battlescene/hud/battle_panel.h"

class BattleSwitches;
class BattleUICapture;
class BossCall;
class BossStatus;
class DealMeter;
class SkillButton;
class SkillPanel;
class SpeedControl;
class StageInfo;
class SummonPanel;
class WaveBanner;
class Widget;
struct BattleReward;
namespace BattleUI {
class BattleResultPanel;
}

// What lies over a battle against monsters: the summoner's commands, the deck, waves and clock, switches. The
// scene's root hands on to it what the battle reports.
class BattleUIPanel : public BattlePanel {
public:
    void RestartBattle();
    // The banner of a wave, from 1. When it has gone, this calls BattleStart of the battle's manager.
    void ShowWave(int wave);
    // Nobody is asked any more.
    void ResetUI();
    void EnableAttackBtn(bool isEnabled);
    void EnableSkillPanel(bool isEnabled);
    void OnSummon();
    void RefreshPetItems();
    void DisablePetPortrait(int64_t uid);
    void InitDealMeta();
    // The panel of a boss takes the place of the stage's name.
    BossStatus& GetBossStatus();
    void OffBattleSpeed();
    // It is won, but a young monster waits: what was asked about the fight is asked no more.
    // Its commands and numbers go, long before those of the catch come.
    void EndFight();
    void ChangeCapture();
    void EnableCapture(bool isEnabled);
    void RefreshCaptureInfo();
    void ChangeUIBattleEnd();
    // Null: lost. `waited`: seconds since the result was known.
    void ShowBattleEndPopup(const BattleReward* reward, float waited);
    // The summoner feeds and captures by itself.
    bool IsCaptureAuto() const;

    void Created() override;
    void Started() override { InitUI(); }

private:
    void InitUI();
    void ShowCommands();
    // The stage's and the boss's, whose place the wave's banner takes while it is there.
    void ShowPlates(bool isShown);
    void WaveGone();
    void BeginWave();
    void BossGone();
    UpperPanels MeasureUpper() const override;
    std::string ExitQuestion() const override;
    void ExitBattle() override;
    void Asking(bool isAsking) override;

    // Who would send the summoner into the fight alone is asked, once in a battle.
    void OnCloseSummonPanel();
    void FightAlone();
    void CloseSummonPanel();
    void OnSkill();
    void OnCloseSkillPanel();
    void OnConcentration();
    void OnClickDealMeta();
    void OnClickStopAutoCapter();
    void OnOpenPetBook();

    Ref<Widget> _HudRoom;      // all but what covers the battle
    Ref<Object> _ButtonGroup;  // commands and switches: all that plays
    Ref<Object> _Commands;
    Ref<SkillButton> _BtnSummon, _BtnSkill, _BtnConcentration;
    Ref<Object> _SummonCall;  // a ring that pulses while the summoner is alone
    Ref<SummonPanel> _SummonPanel;
    Ref<SkillPanel> _SkillPanel;
    Ref<StageInfo> _StageInfo;
    Ref<WaveBanner> _WaveBanner;
    Ref<BossCall> _BossCall;
    Ref<BattleSwitches> _Switches;
    Ref<SpeedControl> _SpeedButton;
    Ref<BossStatus> _BossStatus;
    Ref<DealMeter> _DealMetaPanel;
    Ref<Object> _PetBookButton;
    Ref<Object> _StopAutoCaptureBtn;
    Ref<BattleUICapture> _UICapture;
    Ref<BattleUI::BattleResultPanel> _BattleResult;
    bool wasMeterOpen_ = false;  // before the question whether to leave
    bool fightsAlone_ = false;   // as the player has said

    FIELDS_OF(BattleUIPanel, BattlePanel, _HudRoom, _ButtonGroup, _Commands, _BtnSummon, _BtnSkill,
              _BtnConcentration, _SummonCall, _SummonPanel, _SkillPanel, _StageInfo, _WaveBanner, _BossCall,
              _Switches, _SpeedButton, _BossStatus, _DealMetaPanel, _PetBookButton, _StopAutoCaptureBtn,
              _UICapture, _BattleResult)
    ACTIONS_OF(BattleUIPanel, BattlePanel, OnSummon, OnCloseSummonPanel, OnSkill, OnCloseSkillPanel,
               OnConcentration, OnClickDealMeta, OnClickStopAutoCapter, OnOpenPetBook)
};
