/*
 * A unit whose actions are all empty, so it can fill a place in the turn order without affecting
 * the battle.
 */
#pragma once

#include "battle/units/target_base.h"
#include "data/model/pets/pet_data.h"

// Holds the turn while new monsters arrive. It stands on no board and does nothing.
class Reinforcements : public TargetBase {
public:
    StateBase& GetState() const override { return *data_; }
    int GetHpPercent() const override { return 0; }
    bool IsSummoner() const override { return false; }
    bool IsAuto() const override { return true; }
    void MpChange(int) override {}
    void AddMagicBall(int) override {}
    void TurnNormal() override {}
    void TurnActive() override {}
    void TurnSummon() override {}
    void TurnRecovery() override {}
    void TurnEndprocess() override {}
    void Dead() override {}
    void DeadEnd() override {}
    bool UsePassive(Skill::Use, const ActionRef&) override { return false; }

private:
    // Made together with the unit, because GetState hands out a reference and callers such as
    // BattleField::GetPetPos read from it unchecked.
    std::unique_ptr<PetData> data_ = std::make_unique<PetData>();
};
