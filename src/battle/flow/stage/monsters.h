#pragma once

#include <cstdint>
#include <memory>
#include <string>

class PetData;
namespace JsonData {
struct BattleData;
struct LabyStageData;
struct Monster;
}  // namespace JsonData

// By how much monsters are stronger than their rows say.
struct MonsterBoost {
    float statsUp = 1, hpUp = 1;
    int64_t addSBossHP = 0, addBossHP = 0;  // for lesser bosses and for bosses
};

// A monster as it fights at that level; below 1 the level is drawn.
std::shared_ptr<PetData> MonsterStatus(const JsonData::Monster& row, int level,
                                       const MonsterBoost& boost = {});

// Draws the young monster that comes along, or 0. A summoner with a gift for captures (1 is plain) and a
// running event meet more of them.
int DrawYoungMonster(const JsonData::BattleData& battle, float camPercent);
int DrawYoungMonster(const JsonData::LabyStageData& floor, float camPercent);
