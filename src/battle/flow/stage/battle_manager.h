#pragma once

#include "battle/flow/battle_mgr_base.h"

class EnemyManager;
class PlayerManager;
namespace JsonData {
struct BattleData;
struct LabyStageData;
}  // namespace JsonData

// A battle against monsters, as `comingBattle` describes it. Waves follow each other; after the last one the
// battle is won, unless a young monster came along: then the summoner first tries to capture it. A win is
// reported to the server, a loss is not.
class BattleManager : public BattleMgrBase {
public:
    BattleManager();

    bool IsWin() const { return isWin_; }
    int GetNowWaves() const { return nowWaves_; }  // begun so far
    int GetMaxWaves() const override;

    bool IsColosseum() const override { return false; }
    PlayerMgrBase* GetPlayerMgr(Data::ControlType side) override;
    void RestartBattle() override;
    void BattleStart() override;
    void BattleEnd(bool isWin) override;
    void AllBattleEnd(CaptureState capture) override;
    void Struck(const SkillActionData& blow, bool hasFelled) override;
    void MonsterKilled(const PetData& monster) override;
    // No monster of the wave is left, and none will come.
    void EndWave() { StartWave(); }

    bool IsEnoughSummonMP(int cost) override;
    bool IsEnoughMP(int cost) override;
    bool IsSummonerSilence() override;
    void PlayerSetAuto(bool isAuto) override;
    void SummonerSummon() override;
    void SummonerConcentration() override;
    void OnClickPetItem(int64_t uid) override;
    void OnClickFootboard(BoardCell& cell) override;
    void OnClickTeam() override;
    void OnSelectTarget(const Data::SkillBookItemData& book) override;
    void OnSelectTargetBase(TargetBase& unit) override;

    YoungPet* GetYoungPet() override;
    float GetCAMtoPercent() const;
    bool IsCapturing() const override { return _GameState == GameState::Capture; }
    void YoungMonsterEscape() override;
    void SummonerCapture() override;
    void GiveFood(RowRef<JsonData::CookItemData> food) override;

private:
    PlayerManager& Player() const;
    EnemyManager& Enemies() const;
    SummonerBase* Summoner() const;

    // False when the tables lack this battle.
    bool Init();
    void StartWave();
    void SetCaptureMode();
    void CaptureEndTurn() override;
    bool TakeCaptureOrder();
    void ReportEnd(CaptureState capture);
    void SendWin(CaptureState capture);

    RowRef<JsonData::BattleData> battleData_;
    RowRef<JsonData::LabyStageData> labyStageData_;
    bool isWin_ = false;
    bool hasCaptureOrder_ = false;  // the summoner is already doing what the player wants in this turn
    int nowWaves_ = 0;
    // The last one that a friend took: a role of one use of a skill.
    struct Blow {
        float use = 0;
        std::string role;
        const TargetBase* first = nullptr;  // whom it hit
        bool hasFelled = false;             // somebody
    };
    Blow lastBlow_;
};
