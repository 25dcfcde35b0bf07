#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "battle/engine/battle_screen.h"
#include "battle/engine/turn.h"
#include "battle/skills/field/battle_field.h"
#include "data/stats/battle_context.h"
#include "engine/scene/component.h"

class BattleSide;
class PetBase;
class YoungPet;
struct P_GAME_BATTLE_END;
namespace Data {
class SkillBookItemData;
}
namespace JsonData {
struct CookItemData;
}

// Runs a battle: units fill their gauges, a full gauge queues a turn, and one turn runs at a time. It owns
// both sides and is the one place that units ask and report to.
class BattleMgrBase : public Component, public BattleField {
public:
    static constexpr int ORDER = 1000;  // after all units
    static inline BattleMgrBase* Instance = nullptr;

    BattleMgrBase();
    ~BattleMgrBase() override;

    bool isSelectMode = false;  // the player picks a target
    bool isTutorial = false;
    int battleResultState = 0;  // of an arena battle
    std::shared_ptr<P_GAME_BATTLE_END> battleClearPacket;

    std::unique_ptr<BattleSide> _PlayerSide, _EnemySide;
    std::vector<TurnData> _TurnQueue1T, _TurnQueue2T, _TurnQueue3T;
    Ref<TargetBase> _TurnTarget;
    TurnState _TurnState{};
    GameState _GameState{};
    float _BattleTime = 0;
    bool _IsTrunEnd = false;
    int _RecoveryRTime = 0;
    float _TurnTimeOut = 0;
    Ref<TargetBase> _TempTarget;

    void Frame() override;
    void Hidden() override;  // closes the battle

    // Turns.
    void PushTurn(TurnType type, TargetBase* pet, TurnTier tier, bool isFirst) override;
    void PopTurn();
    void StartTurn(TargetBase& turnTarget);
    void EndTurn(TargetBase* turnTarget) override;
    void EndTurnDelay(TargetBase& turnTarget, float duration);
    void DeleteQueue(const TargetBase& pet) override;
    void TurnTimer();
    void ChangeDamageDec();
    void CheckTurnTimeOut();
    int GetBattleTime() const { return static_cast<int>(_BattleTime); }

    // Sides.
    BattleSide& Side(Data::ControlType side);
    Board& GetTargetBase(Data::ControlType side, bool isAlly) override;
    void ProcessTurnEnd();

    bool IsColosseum() const override = 0;
    virtual void StartBattle() = 0;
    virtual bool BattleStart() = 0;
    virtual void RestartBattle() = 0;
    void BattleEnd(bool isWin) override = 0;
    void AllBattleEnd(CaptureState capture) override = 0;
    virtual void EndWave() {}
    virtual int GetMaxWaves() const { return 1; }

    // What the screen asks and reports.
    virtual bool IsEnoughSummonMP(int /*cost*/) { return false; }
    virtual bool IsEnoughMP(int /*cost*/) { return false; }
    virtual bool IsSummonerSilence() { return false; }
    virtual void PlayerSetAuto(bool /*isAuto*/) {}
    virtual void SummonerSummon() {}
    virtual void SummonerConcentration() {}
    virtual void OnClickPetItem(int64_t /*uid*/) {}
    virtual void OnClickFootboard(BoardCell& /*cell*/) {}
    virtual void OnSelectTarget(const std::shared_ptr<Data::SkillBookItemData>& /*book*/) {}
    virtual void OnSelectTargetBase(TargetBase& /*unit*/) {}
    void EndSelectTarget() override { isSelectMode = false; }

    // Young monsters.
    virtual float GetCAMtoPercent() { return 0; }
    virtual void SetEntryYoungMonster(bool /*isEntry*/) {}
    virtual void SummonerCapture() {}
    virtual void GiveFood(const std::shared_ptr<const JsonData::CookItemData>& /*food*/) {}
    virtual void CaptureEndTurn() {}

protected:
    BattleContext context_;  // what stats and costs read
};
