/*
 * Turns a monster's row into a PetData that can fight, and draws the young monster that joins a
 * stage or a labyrinth floor. MonsterStatus settles the level first, because StatesOf grows the
 * stats from it and applies the boost. Both public draws hand their row's columns to one shared
 * draw, which decides first whether anybody comes and then who.
 */
#include "battle/flow/stage/monsters.h"

#include <algorithm>
#include <numeric>
#include <vector>

#include "core/global/global_data.h"
#include "data/model/pets/pet_data.h"
#include "data/stats/calc_state.h"
#include "data/tables/rows/stages.h"
#include "engine/number.h"
#include "engine/random.h"

using Data::Abilitys, Data::GlobalData, JsonData::Monster;

namespace {

// Level 1 has the row's plain values, and anything lower counts as 1. With a base of 10, an
// increase of 3 and statsUp 1.5, level 5 gives (10 + 3 * 4) * 1.5 = 33.
std::shared_ptr<common_states> StatesOf(const Monster& row, int level, const MonsterBoost& boost) {
    const int step = std::max(level - 1, 0);
    auto grown = [&](int base, int increase) {
        const double points = base + double(increase) * step;
        return static_cast<float>(ToInt(static_cast<float>(points) * boost.statsUp));
    };
    const CalcState all(step, grown(row.m_nstrength, row.m_nstrengthincrease),
                        grown(row.m_nintelligence, row.m_nintelligenceincrease),
                        grown(row.m_nconstitution, row.m_nconstitutionincrease),
                        grown(row.m_nagile, row.m_nagileincrease),
                        grown(row.m_ndefence, row.m_ndefenceincrease), true);
    auto states = std::make_shared<common_states>(DIC_TYPE::PET_STATES);
    SetBaseStates(*states, all, row);
    // hpUp scales just the life that follows from the stats; nBonusHpp and the boss extras are
    // added unscaled.
    float life = all.HPP * boost.hpUp + static_cast<float>(row.nBonusHpp);
    if (row.m_bmonstertype == row.LESSER_BOSS) life += static_cast<float>(boost.addSBossHP);
    if (row.m_bmonstertype == row.BOSS) life += static_cast<float>(boost.addBossHP);
    states->SetData(Abilitys::HPP, life);
    return states;
}

int DrawYoungMonster(int noChance, const std::vector<int>& weights, const std::vector<int>& ids,
                     float camPercent) {
    constexpr int ALL = GlobalData::MAX_RATE;
    float bonus = std::max(camPercent - 1, 0.0f);
    // An event value of 150 adds 0.5; one below 100 takes from the summoner's bonus, which stops
    // at 0.
    if (const auto event = GlobalData::Instance()->isActiveEvent(Data::EVENT_TYPE::CAPTURE))
        bonus = std::max(bonus + static_cast<float>(*event) / 100 - 1, 0.0f);
    // The bonus raises the chance that somebody comes: with noChance at 60% of ALL, a bonus of 0.5
    // turns the other 40% into 60%.
    const int lowered = noChance - ToInt(bonus * static_cast<float>(ALL - noChance));
    if (Random::Range(1, ALL + 1) <= lowered) return 0;

    int pick = Random::Range(0, std::accumulate(weights.begin(), weights.end(), 0) + 1);
    // Without this, a 0 would fall to the first id even if its weight is 0.
    if (pick == 0) return 0;
    // With weights 30, 50 and 20, a pick of 45 becomes 15, then -35, so the second id comes. A
    // weight that has no id still counts in the sum, and its share ends in the 0 below.
    for (size_t i = 0; i < std::min(weights.size(), ids.size()); ++i) {
        pick -= weights[i];
        if (pick <= 0) return ids[i];
    }
    return 0;
}

}  // namespace

std::shared_ptr<PetData> MonsterStatus(const Monster& row, int level, const MonsterBoost& boost) {
    auto info = std::make_shared<pet_info>();
    info->didx = row.m_nidx;
    info->wLV = level >= 1 ? level : Random::Range(row.m_btmonsterlevelmin, row.m_btmonsterlevelmax);
    info->states = StatesOf(row, info->wLV, boost);
    info->pe1 = row.m_bpetelemental1;
    info->pe2 = row.m_bpetelemental2;

    auto monster = std::make_shared<PetData>();
    monster->Init(info, true);
    monster->monsterType = row.m_bmonstertype;
    monster->name = row.m_strname;
    monster->model_idx = row.m_nmodelprefep;
    monster->grade = row.m_bpetgrade;
    auto skill = [](int book) {
        return std::make_shared<pet_skill_info>(
            pet_skill_info{book, 0, GlobalData::STATUS_RATE, GlobalData::STATUS_RATE});
    };
    monster->skill_normal = skill(row.m_nskillnormal);
    monster->skill_active = skill(row.m_nskillactive);
    monster->skill_passive = skill(row.m_nskillpassive);
    monster->controlType = Data::ControlType::Enemy;
    return monster;
}

int DrawYoungMonster(const JsonData::BattleData& battle, float camPercent) {
    return DrawYoungMonster(battle.m_nnochance, battle.m_btyoungmonsterchance, battle.m_nyoungmonsterid,
                            camPercent);
}

// nCaptureChance goes in as the chance that nobody comes, so a higher value brings fewer young
// monsters.
int DrawYoungMonster(const JsonData::LabyStageData& floor, float camPercent) {
    return DrawYoungMonster(floor.nCaptureChance, floor.nYoungMonsterChance, floor.nYoungMonsterIdx,
                            camPercent);
}
