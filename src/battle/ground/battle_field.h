#pragma once

#include "battle/ground/battle_places.h"
#include "battle/ground/board.h"
#include "battle/ground/turn.h"
#include "data/tables/rows/stages.h"

class PetData;
class PlayerMgrBase;
class YoungPet;
struct Loadout;
struct SkillActionData;

// What units and their skills know of the running battle: both boards, the numbers that it is tuned by, and
// whom they tell what has become of them. The battle's manager is one; tests make a plain one.
class BattleField {
public:
    virtual ~BattleField();

    // The battle that is fought now, or null.
    static inline BattleField* current = nullptr;
    // Gauges fill in steps of this length, however long the frames are: one seed gives one battle on every
    // device.
    static constexpr float STEP = 0.02f;
    // How long the next floating text or effect of this frame waits. Back to 0 after every frame.
    static inline float hudDelay = 0;
    // Skills are tried out: nobody dies.
    static inline bool isSimulate = false;

    JsonData::BattleCfgData _Config;
    int _DamageDecValue = 0;  // hundredths that are added to all damage; only in the arena

    // The linked rows of the configuration; empty ones before they are linked.
    const JsonData::BasicCfg& Basic() const;
    const JsonData::SummonCfg& Summon() const;
    const JsonData::WeaponCfg& Weapon() const;
    const JsonData::AttributeCfg& Attribute() const;
    float DamageDecValue() const { return static_cast<float>(_DamageDecValue) / 100; }

    // The board of a side, or of its opponents.
    virtual Board& GetTargetBase(Data::ControlType side, bool isAlly) = 0;
    virtual void PushTurn(TurnType type, TargetBase* pet, TurnTier tier, bool isFirst) = 0;
    // The unit's cell on the board of its own side; (-1, -1) when it stands on none.
    CellPos GetPetPos(const TargetBase& unit);

    // ---- What units report and ask while they act ---------------------------------------------------
    BattlePlaces places;
    bool isSummon = false;  // the player's choice of pets is open

    virtual bool IsColosseum() const { return false; }
    // What a side has brought along; null for monsters.
    virtual const Loadout* GetLoadout(Data::ControlType /*side*/) { return nullptr; }
    // The side as the one that summons pets; null for monsters.
    virtual PlayerMgrBase* GetPlayerMgr(Data::ControlType /*side*/) { return nullptr; }
    virtual void EndTurn(TargetBase* /*unit*/) {}
    virtual void DeleteQueue(const TargetBase& /*unit*/) {}
    // A blow has landed; with `hasFelled` it has taken the last life of its target.
    virtual void Struck(const SkillActionData& /*blow*/, bool /*hasFelled*/) {}
    virtual void MonsterKilled(const PetData& /*monster*/) {}
    // The unit leaves its board.
    void PetDestroy(const TargetBase& unit);
    // Takes the values of global passive skills from all units, and lets every unit give its own anew.
    void RefreshGlobalPassive();
    virtual void BattleEnd(bool /*isWin*/) {}
    // A finger on a unit's body.
    virtual void TouchUnit(TargetBase& /*unit*/) {}
    virtual void EndSelectTarget() {}

    virtual YoungPet* GetYoungPet() { return nullptr; }
    // The waves are won, and the summoner stands before the young monster.
    virtual bool IsCapturing() const { return false; }
    // Neither over nor left: it is fought, or the young monster is being caught.
    virtual bool IsUnderWay() const { return false; }
    // What was said about the battle is old.
    static bool IsPast() { return !current || !current->IsUnderWay(); }
    virtual void YoungMonsterEscape() {}
    virtual void AllBattleEnd(CaptureState /*capture*/) {}
};
