#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "battle/flow/battle_side.h"
#include "battle/ground/battle_field.h"
#include "battle/ground/turn.h"
#include "data/skills/kinds.h"
#include "data/stats/battle_context.h"
#include "data/tables/find_row.h"
#include "engine/scene/component.h"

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

    ~BattleMgrBase() override;

    bool isSelectMode = false;  // the player picks a target
    bool isTutorial = false;
    GameState battleResultState{};       // of an arena battle
    bool isSendBattleEndMyRank = false;  // the end of an arena battle waits for the rank
    std::shared_ptr<P_GAME_BATTLE_END> battleClearPacket;
    std::string beatenBoss;  // the name of the greatest so far
    // The reach of the last blow that has felled a friend of the player and hit another one, too.
    Skill::TargetRange felledTogether{};

    void Frame() override;
    void Hidden() override { CloseBattle(); }

    GameState GetGameState() const { return _GameState; }
    TurnState GetTurnState() const { return _TurnState; }
    int GetTurnCount() const { return turnCount_; }                      // begun so far
    int GetBattleTime() const { return static_cast<int>(battleTime_); }  // whole seconds
    bool IsOver() const {
        return _GameState == GameState::Win || _GameState == GameState::Lose || _GameState == GameState::Draw;
    }
    // Neither won nor lost yet.
    bool IsFought() const { return _GameState == GameState::Wait || _GameState == GameState::Ing; }
    bool IsUnderWay() const override { return IsFought() || IsCapturing(); }

    // ---- Turns -------------------------------------------------------------------------------------
    void PushTurn(TurnType type, TargetBase* pet, TurnTier tier, bool isFirst) override;
    // Makes a unit the holder of the turn without a queue.
    void StartTurn(TargetBase& turnTarget);
    void EndTurn(TargetBase* turnTarget) override;
    void EndTurnDelay(TargetBase& turnTarget, float duration);
    void DeleteQueue(const TargetBase& pet) override;

    // Something that should not have happened; the battle goes on.
    static void ReportFaulty(const std::string& what);

    // ---- Sides -------------------------------------------------------------------------------------
    BattleSide& Side(Data::ControlType side) const {
        return side == Data::ControlType::Player ? *_PlayerSide : *_EnemySide;
    }
    Board& GetTargetBase(Data::ControlType side, bool isAlly) override {
        return (side == Data::ControlType::Player) == isAlly ? *_PlayerSide : *_EnemySide;
    }
    const Loadout* GetLoadout(Data::ControlType side) override;

    // ---- The course of the battle ------------------------------------------------------------------
    bool IsColosseum() const override = 0;
    virtual void StartBattle() { RestartBattle(); }
    virtual void RestartBattle() = 0;
    // The banner of the wave has gone.
    virtual void BattleStart() = 0;
    void BattleEnd(bool isWin) override = 0;
    void AllBattleEnd(CaptureState capture) override = 0;
    virtual int GetMaxWaves() const { return 1; }

    // ---- What the screen asks and reports ----------------------------------------------------------
    virtual bool IsEnoughSummonMP(int /*cost*/) { return false; }
    virtual bool IsEnoughMP(int /*cost*/) { return false; }
    virtual bool IsSummonerSilence() { return false; }
    virtual void PlayerSetAuto(bool /*isAuto*/) {}
    virtual void SummonerSummon() {}
    virtual void SummonerConcentration() {}
    virtual void OnClickPetItem(int64_t /*uid*/) {}
    virtual void OnClickFootboard(BoardCell& /*cell*/) {}
    virtual void OnClickTeam() {}
    virtual void OnSelectTarget(const Data::SkillBookItemData& /*book*/) {}
    virtual void OnSelectTargetBase(TargetBase& /*unit*/) {}
    void EndSelectTarget() override { isSelectMode = false; }
    void TouchUnit(TargetBase& unit) override;

    virtual void SummonerCapture() {}
    virtual void GiveFood(RowRef<JsonData::CookItemData> /*food*/) {}

protected:
    BattleMgrBase(std::unique_ptr<BattleSide> player, std::unique_ptr<BattleSide> enemy);

    // Forgets everything of the last battle, and takes the numbers of this one from the configuration. False
    // when there is no such row.
    void Reset();
    bool SetConfig(int row);
    // Nothing of this battle happens any more, and all that it has brought to the map leaves.
    void CloseBattle();
    // Nobody's turn runs or waits any more.
    void ForgetTurns();
    std::unique_ptr<BattleSide> _PlayerSide, _EnemySide;
    TurnState _TurnState{};
    GameState _GameState{};
    BattleContext context_;  // what stats and costs read

private:
    void PopTurn();
    void EndTempTurn();
    void ProcessTurnEnd();
    void ShowBeaten();
    void CheckTurnTimeOut();
    void FillGauges();
    bool IsTurnQueued() const;
    // The arena's damage grows with time.
    void TurnTimer();
    void ChangeDamageDec();

    // The battle's own phase of turns: the summoner and the young monster take them one by one.
    virtual void CaptureEndTurn() {}
    // Some battles are allowed to last only so long.
    virtual void CheckTimeOut() {}

    std::array<std::vector<TurnData>, 3> turnQueues_;  // by tier
    Ref<TargetBase> turnTarget_;                       // holds the turn
    Ref<TargetBase> tempTarget_;                       // its turn ends after a while
    bool isTurnEnd_ = false;                           // only effects are still waited for
    float battleTime_ = 0, turnTimeOut_ = 0, sinceStep_ = 0;
    int recoveryRTime_ = 0;
    int turnCount_ = 0;
};
