#pragma once

#include <array>
#include <memory>

namespace JsonData {
struct SummonCfg;
}
namespace Data {
class EquipSummonerItemData;
}

// The six pieces of one set of summoner equipment.
using SummonerEquipSet = std::array<std::shared_ptr<Data::EquipSummonerItemData>, 6>;

// What stats and costs take from the battle that is being fought. The battle fills it in and makes it the
// current one; without any there is no battle.
struct BattleContext {
    int BuffMin = 0, BuffMax = 0;  // how far buffs can change a stat, in percent; 0: any
    const JsonData::SummonCfg* summon = nullptr;
    bool IsColosseum = false;

    static inline const BattleContext* current = nullptr;
};
