#pragma once

#include "battle/engine/turn.h"
#include "battle/skills/field/board.h"
#include "data/tables/rows/stages.h"

// What skills know of the running battle besides its units: both boards and the numbers that it is tuned
// by. The battle's manager is one; tests make a plain one.
class BattleField {
public:
    virtual ~BattleField();

    // The battle that is fought now, or null.
    static inline BattleField* current = nullptr;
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
};
