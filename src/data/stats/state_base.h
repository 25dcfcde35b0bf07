#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/kinds.h"
#include "data/stats/calc_state.h"
#include "data/stats/common_states.h"
#include "data/stats/stat_key.h"

// A whole number that stays at 0 instead of becoming negative.
class Gauge {
public:
    Gauge& operator=(int value) {
        value_ = value < 0 ? 0 : value;
        return *this;
    }
    operator int() const { return value_; }

private:
    int value_ = 0;
};

// Whoever can fight: pets, monsters and the summoner. A stat is its base value and equipment (GetOri), and
// in a battle the buffs on top (Get). Copies share the sets of stats.
class StateBase {
public:
    virtual ~StateBase() = default;

    std::shared_ptr<common_states> statesData, equipStatesData;  // in thousandths
    std::shared_ptr<common_states> buffState, passiveState;      // plain

    std::string name;  // source text
    int NOW_HP = 0;
    int recoveryTValue = 0;
    Data::ControlType controlType = Data::ControlType::None;
    // Kept by the battle.
    bool isTempDead = false;
    int tempDamage = 0;
    int damageDecValue = 0, damageIncPassive = 0, damageIncBuff = 0;
    int shield = 0, shieldMax = 0;
    int magicBallStack = 0;
    float manaUsage = 0, hpRecoveryPTK = 0, hpRecoveryMTK = 0, mpRecovery = 0;
    Gauge normalRtime, activeRtime, recoveryRTime;
    int attackValue = 0, damageValue = 0, healValue = 0;

    virtual Data::Elemental GetElementalMain() const = 0;
    virtual Data::Elemental GetElementalSub() const = 0;
    virtual int GetLevel() const = 0;
    virtual int64_t GetUidx() const = 0;
    virtual int GetIdx() const = 0;
    virtual Data::PetRace GetRace() const = 0;

    float GetStates(StatKey key) const;
    float GetEquipStates(StatKey key) const;
    float GetEquip(StatKey key) const { return GetEquipStates(key); }
    float GetOri(StatKey key) const;
    float GetBuffs(StatKey key) const;
    float GetPassiveBuffs(StatKey key) const;
    float Get(StatKey key) const;
    // A buff within what the battle allows; outside of battles any.
    float CheckBuffMin(StatKey key, float value) const;
    float CheckBuffMax(StatKey key, float value) const;

    // Add to a buff. A primary stat carries the stats along that follow from it.
    void SetStateBuff(StatKey key, float value) { AddBuff(key, value, false); }
    void SetPassiveBuff(StatKey key, float value) { AddBuff(key, value, true); }

    std::string GetName() const;
    // Full of life and with nothing on it.
    void Init();

protected:
    StateBase() = default;
    StateBase(const StateBase&) = default;
    StateBase& operator=(const StateBase&) = default;

private:
    void AddBuff(StatKey key, float value, bool isPassive);
    void ChangeState(StatKey key, float value, bool isPassive);
    CalcState TotalState() const;
};
