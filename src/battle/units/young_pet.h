#pragma once

#include "battle/units/target_base.h"
#include "data/model/pet_data.h"

namespace JsonData {
struct CookItemData;
struct YoungMonster;
}  // namespace JsonData

// The young monster that can be captured after a battle. It fights and may run away, but cannot be killed.
class YoungPet : public TargetBase {
public:
    void Init(int battleSpeed, RowRef<JsonData::YoungMonster> data, float camPercent);
    float GetHungerPercent() const;
    float GetSatisPercent() const;
    std::string GetName() const;
    int GetCapturePetIdx() const;
    int GetYoungMonsterIdx() const;
    bool Capture();
    void EatFood(const JsonData::CookItemData& food);
};
