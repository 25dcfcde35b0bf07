#pragma once

#include <cstdint>
#include <memory>

#include "data/stats/battle_context.h"
#include "data/stats/state_base.h"

namespace JsonData {
struct CostConfigData;
}

// The player's own fighter, or that of an arena opponent.
class SummonerData : public StateBase {
public:
    SummonerData();

    std::shared_ptr<const JsonData::CostConfigData> costConfigData;  // of the level, its title translated
    int saveStatPoint = 0;                                           // not spent yet
    int level = 1;
    int maxLevel = 80;
    int64_t exp = 0;        // all experience
    int64_t maxExp = 1000;  // from this level to the next
    int foodFull = 0;
    int NOW_MP = 0;

    Data::Elemental GetElementalMain() const override { return Data::Elemental::None; }
    Data::Elemental GetElementalSub() const override { return Data::Elemental::None; }
    int GetLevel() const override { return level; }
    int64_t GetUidx() const override { return 0; }
    int GetIdx() const override { return 0; }
    Data::PetRace GetRace() const override { return Data::PetRace::NONE; }

    // The base stats from the record's five, in thousandths, and from the level.
    void SetStates(int str, int itl, int con, int agi, int def);
    void CalculateStatus();
    // Whatever changes below it later, what is worn counts.
    void Wear(const SummonerEquipSet& equipment);
    // A preview: the stat as if it had this value.
    void Set(Data::Abilitys stat, float value);
    void SetCostConfigData(int level);
    void InitBattle(int rValue);

    int64_t GetExp() const;  // within the level
    bool IsFullyGrown() const { return level >= maxLevel; }
    // With stats of its own, to try something out.
    std::shared_ptr<SummonerData> Clone() const;

    // Stats that equipment raises by points, although they are percentages.
    static bool isPercentAbility(Data::Abilitys stat);

private:
    void CalculateEquipStatus();

    SummonerEquipSet worn_;
};
