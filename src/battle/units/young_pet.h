#pragma once

#include "battle/units/target_base.h"
#include "data/model/pets/pet_data.h"

namespace JsonData {
struct CookItemData;
struct YoungMonster;
}  // namespace JsonData

// The young monster that can be captured after a battle. It fights and may run away, but cannot be killed.
class YoungPet : public TargetBase {
public:
    // `camPercent`: how well the summoner gets on with young monsters, 1 for plainly.
    void Init(RowRef<JsonData::YoungMonster> data, float camPercent);
    // Shares of a full gauge; they may pass 1.
    float GetHungerPercent() const;
    float GetSatisPercent() const;
    float MissingSatisfaction() const;  // until the gauge is full
    std::string GetName() const { return petData_->GetName(); }
    int GetCapturePetIdx() const;
    int GetYoungMonsterIdx() const;
    // One try; the more content it is, the likelier.
    bool Capture() const;
    void EatFood(const JsonData::CookItemData& food);

    StateBase& GetState() const override { return *petData_; }
    int GetHpPercent() const override { return 100; }
    bool IsSummoner() const override { return false; }
    bool IsAuto() const override { return true; }
    void MpChange(int) override {}
    void AddMagicBall(int) override {}

    void TurnNormal() override;
    void TurnActive() override { EndTurn(); }
    void TurnSummon() override { EndTurn(); }
    void TurnRecovery() override {}
    void TurnEndprocess() override { _DebuffRegList.clear(); }
    void Dead() override {}
    void DeadEnd() override {}
    bool UsePassive(Skill::Use, const ActionRef&) override { return true; }

private:
    void EntryEffect();
    void Attack();
    void Escape();
    void EscapeMsg();
    void EscapeComplete();
    void EscapeFail();
    void EscapeFailMsg();
    void EscapeFailComplete();
    // A line with its name.
    void Tell(std::string_view text) const;

    std::shared_ptr<PetData> petData_;
    RowRef<JsonData::YoungMonster> data_;
    float hunger_ = 0, satis_ = 0;
    int turn_ = 0;
};
