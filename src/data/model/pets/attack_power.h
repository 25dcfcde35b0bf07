#pragma once

#include <cstdint>
#include <vector>

#include "core/kinds.h"
#include "data/stats/equip_states.h"

struct P_PET_LIST_INFO;
struct PetEquipItem;
struct StaticTables;

// How the gear of creatures counts.
extern const EquipRule PET_GEAR;

// The one number that the stats of a creature come to. `stat` answers each with what gear adds to it, in
// points. Single precision, in this order.
template <class Stat>
float AttackPower(Stat stat) {
    using enum Data::Abilitys;
    const float ptk = stat(PTK), mtk = stat(MTK), speed = stat(SPD) - 150.0f;
    float power = (ptk / 3.0f + mtk / 3.0f) + stat(CRI) * 0.01f * (stat(CRD) * 0.01f);
    power = ptk / 3.0f + power;
    power = power + (speed + speed);
    power = mtk / 3.0f + power;
    power = power + (ptk + mtk) / 3.0f;
    const float resistance = stat(DEF) + stat(EFR) * 0.01f + stat(REP) * 0.01f + stat(HIT) * 0.01f +
                             stat(DOG) * 0.01f + stat(SAR) / 3.0f;
    power = power + stat(HPP) / 15.0f * (resistance * 0.01f);
    return stat(HPR) * 3.0f * 0.01f + power;
}
// The same from records, for the servers, who have no player's model. Of the gear counts what it wears.
float AttackPower(const StaticTables& tables, const P_PET_LIST_INFO& pet,
                  const std::vector<PetEquipItem>& gear);

// Somebody who could stand in a deck.
struct Candidate {
    int species = 0, cost = 0;
    int64_t power = 0;
};
// The power of the strongest team that a deck can hold: of each species one, at most so many, and together
// for no more than the summoner's leadership.
int64_t BestTeamPower(const std::vector<Candidate>& candidates, int leadership, int places);
