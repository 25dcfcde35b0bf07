#pragma once

#include "screens/battlescene/hud/battle_ui_panel.h"
#include "screens/battlescene/stage/battle_scene_root.h"
#include "signals/battle.h"

class CatchStage;
class Sheet;

// The scene of every battle against monsters.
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
    void MeetYoungPet(TargetBase& summoner, YoungPet& young) override;
    void ChangeCapture() override;
    void EnableCapture(bool isEnabled) override;
    void RefreshCaptureInfo() override;
    void ShowFeeding(const JsonData::CookItemData& food) override;
    void ShowThrow() override;
    bool ShowCatch(bool isCaught, const std::string& line) override;

    void Created() override;
    void AfterFrame() override;

protected:
    BossStatus* GetBossStatus() override { return &_UIPanel->GetBossStatus(); }

private:
    void ShowWinPopup(const BattleReward& reward) { ShowBattleEndPopup(&reward); }

    // `waited` seconds after it was known.
    void ShowResult(const BattleReward* reward, float waited);

    Ref<BattleUIPanel> _UIPanel;
    Ref<Sheet> _Glade;  // what a young monster is met before
    Ref<CatchStage> _Catch;

    FIELDS_OF(BattleMapMain, BattleSceneRoot, _UIPanel, _Glade, _Catch)
};
