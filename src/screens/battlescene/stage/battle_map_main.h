#pragma once

#include "screens/battlescene/hud/battle_ui_panel.h"
#include "screens/battlescene/stage/battle_scene_root.h"
#include "signals/battle.h"

// The scene of every battle against monsters. Without a HUD the battle goes on by itself.
class BattleMapMain : public BattleSceneRoot {
public:
    static inline Ref<BattleMapMain> current;
    // The battle begins, or begins anew, after the frame in which this is raised.
    static inline Signal<>& startBattle = BattleMapMainSignals::startBattle;

    void RestartBattle() override;
    void ShowWave(int wave) override;
    void ChangeUIBattleEnd() override;
    void ShowBattleEndPopup(const BattleReward* reward) override;  // null: lost
    void LeaveBattle() override;
    void ResetUI() override;
    void OffBattleSpeed() override;
    void EnableAttackBtn(bool isEnabled) override;
    void EnableSkillPanel(bool isEnabled) override;
    void EnableSummon() override;
    void RefreshPetItems() override;
    void DisablePetPortrait(int64_t uid) override;
    void RefreshDealMeta() override;
    void ChangeCapture() override;
    void EnableCapture(bool isEnabled) override;
    void RefreshCaptureInfo() override;

    void Created() override;
    void AfterFrame() override;

protected:
    BossStatus* GetBossStatus() override { return _UIPanel ? _UIPanel->GetBossStatus() : nullptr; }

private:
    void BeginWave();
    void ShowWinPopup(const BattleReward& reward) { ShowBattleEndPopup(&reward); }

    Ref<BattleUIPanel> _UIPanel;

    FIELDS_OF(BattleMapMain, BattleSceneRoot, _UIPanel)
};
