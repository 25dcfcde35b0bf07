#pragma once

#include <cstdint>

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class BattleUICapture;
class BossStatus;
struct BattleReward;
namespace BattleUI {
class BattleResultPanel;
}

// What lies over a battle against monsters: the summoner's commands, the deck, waves and clock, switches. The
// scene's root hands on to it what the battle reports.
class BattleUIPanel : public Component {
public:
    void RestartBattle() {}
    // The banner of a wave, from 1. When it has gone, this calls BattleStart of the battle's manager.
    void ShowWave(int /*wave*/) {}
    void ResetUI() {}
    void EnableAttackBtn(bool /*isEnabled*/) {}
    void EnableSkillPanel(bool /*isEnabled*/) {}
    void OnSummon() {}
    void RefreshPetItems() {}
    void DisablePetPortrait(int64_t /*uid*/) {}
    void InitDealMeta() {}
    // The panel of a boss takes the place of the stage's name. Null when there is none.
    BossStatus* GetBossStatus() { return nullptr; }
    void OffBattleSpeed() {}
    void ChangeCapture() {}
    void EnableCapture(bool /*isEnabled*/) {}
    void RefreshCaptureInfo() {}
    void ChangeUIBattleEnd() {}
    void ShowBattleEndPopup(const BattleReward* /*reward*/) {}  // null: lost

private:
    Ref<BattleUICapture> _UICapture;
    Ref<BattleUI::BattleResultPanel> _BattleResult;

    FIELDS(BattleUIPanel, _UICapture, _BattleResult)
};
