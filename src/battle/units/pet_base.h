#pragma once

#include <array>

#include "battle/units/find_skill.h"
#include "battle/units/target_base.h"
#include "core/kinds.h"
#include "data/model/pets/pet_data.h"
#include "engine/toolkit/touch/touch.h"

struct BoardCell;

// A pet or monster in a battle.
class PetBase : public TargetBase, public TouchListener {
public:
    // Stands on the cell like a ghost until it is summoned or taken back.
    void TempSummon(std::shared_ptr<PetData> data, BoardCell& cell);
    void RemoveSummon();
    // Enters the battle: rises from the ground, then queues its first turn.
    void Summon();

    PetData& GetPetData() const { return *petData_; }
    BoardCell* GetPetFootboard() const { return footboard_; }

    StateBase& GetState() const override { return *petData_; }
    bool IsSummoner() const override { return false; }
    bool IsAuto() const override { return true; }
    void MpChange(int) override {}
    void AddMagicBall(int value) override { petData_->magicBallStack += value; }

    void TurnNormal() override;
    void TurnActive() override;
    void TurnSummon() override;
    void TurnRecovery() override;
    void TurnEndprocess() override;
    void Dead() override;
    void DeadEnd() override;
    void ShowBeaten() override;
    bool UsePassive(Skill::Use useType, const ActionRef& actionData) override;
    void UpdateState(bool refreshBuff) override;

    void OnTouchClick() override;

private:
    const FoundSkill& SkillOf(Data::SKILL_TYPE type) const { return skills_[static_cast<size_t>(type)]; }
    // Uses a skill for this turn. Without one the turn ends.
    void Use(TurnType turn, const FoundSkill& found, Skill::Use use = Skill::Use::NONE);
    bool RollActiveSkill();
    // What its passive does for the whole board as long as it is there.
    void FindGlobalPassives(const FoundSkill& passive);
    void SummonComplete();

    std::shared_ptr<PetData> petData_;
    BoardCell* footboard_ = nullptr;
    std::array<FoundSkill, 3> skills_;
};
