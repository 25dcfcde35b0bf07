#pragma once

#include "battle/flow/battle_side.h"
#include "battle/flow/stage/monsters.h"
#include "data/battle/coming_battle.h"
#include "data/tables/find_row.h"
#include "engine/record/enum_names.h"

class BattleManager;
class YoungPet;
namespace JsonData {
struct WaveRole;
}

enum class StageBattleMode { None, Chellenge, Capture, Boss, LabyNormal, LabyBoss };
ENUM_NAMES(StageBattleMode, None, Chellenge, Capture, Boss, LabyNormal, LabyBoss)

// The monsters of a stage battle: wave by wave, with reinforcements that come by time or as soon as no
// monster is left, and perhaps a young monster that can be captured.
class EnemyManager : public BattleSide {
public:
    // The wolf that the first main quest promises.
    static constexpr int PROMISED_WOLF = 200133;

    explicit EnemyManager(BattleManager& manager) : BattleSide(Data::ControlType::Enemy), manager_(manager) {}

    // With a stage battle's row or a labyrinth floor's; without both nobody ever comes.
    void Init(RowRef<JsonData::BattleData> data, RowRef<JsonData::LabyStageData> labyData, BattleMode mode);
    // Begins a wave, counted from 0. False when there is no such wave.
    bool StartWaves(int wave);
    // Some monster has come since the battle began.
    bool HasFought() const { return hasFought_; }

    YoungPet* GetYoungPet() const { return youngPet_.get(); }
    void ForgetYoungPet() { youngPet_ = nullptr; }

    void Update() override;
    void TurnEndprocess() override;
    void Forget() override;

private:
    enum class Arrival { Placed, NoCell, Unknown };
    // Monsters that are drawn from a few kinds.
    struct DrawnWave {
        std::vector<int> kinds;
        int levelMin = 0, levelMax = 0;
        int first = 0, after = 0;  // at the start, and in all reinforcements
        int turnMin = 0, turnMax = 0;
    };

    bool IsLabyrinth() const {
        return battleMode_ == StageBattleMode::LabyNormal || battleMode_ == StageBattleMode::LabyBoss;
    }
    bool StartLabyrinth();
    void StartDrawn(DrawnWave wave);

    // One reinforcement move; true when somebody came. On a cleared board it skips what brings nobody.
    bool Summon(bool isAllDead);
    bool SummonChellenge(bool isAllDead);
    bool SummonCapture(bool isAllDead);
    bool PlaceRole(const JsonData::WaveRole& role);
    Arrival SummonKind();
    // On the wanted cell if it is free, else on the first free one.
    Arrival SummonMonster(int idx, int panelNum, int level);
    void FaceTheSummoner(PetBase& boss) const;
    void TakeTurn();

    void EntryYoungMonster(BattleMode mode);
    int ChooseYoungMonster(BattleMode mode);

    BattleManager& manager_;
    RowRef<JsonData::BattleData> battleData_;
    RowRef<JsonData::LabyStageData> labyData_;
    StageBattleMode battleMode_{};
    MonsterBoost boost_;
    int turnTValue_ = 0, turnRTime_ = 0;  // speed and state of the reinforcements' gauge
    std::vector<int> turns_;              // of a fixed wave: who comes, 0 for nobody
    size_t turnCount_ = 0;                // those that are over
    DrawnWave drawn_;
    int summonCount_ = 0;  // drawn reinforcements of this battle
    bool hasFought_ = false;
    Ref<TargetBase> targetBase_;  // holds the turn while monsters arrive
    Ref<YoungPet> youngPet_;
};
