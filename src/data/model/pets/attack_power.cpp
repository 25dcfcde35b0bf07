/*
 * Works out a pet's attack power from raw records and finds the power of the strongest team for a
 * deck. The record version builds the pet's own stats, lets its gear add to them, caps each sum
 * and hands it to the shared formula. BestTeamPower needs only finished powers and costs.
 */
#include "data/model/pets/attack_power.h"

#include <algorithm>
#include <map>

#include "core/global/global_data.h"
#include "data/model/items/line_states.h"
#include "data/model/pets/pet_data.h"
#include "data/model/pets/pet_info.h"
#include "data/stats/stat_key.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/pets.h"
#include "net/packets/items.h"
#include "net/packets/pets.h"

using Data::Abilitys;

// The extern declaration in the header gives this external linkage, which a constexpr constant
// would otherwise lack.
constexpr EquipRule PET_GEAR = {DIC_TYPE::PET_STATES, &PetData::isPercentAbility, FIGHTING_RESULTS};

float AttackPower(const StaticTables& tables, const P_PET_LIST_INFO& pet,
                  const std::vector<PetEquipItem>& gear) {
    const auto species = FindRow(tables._PetTable, &JsonData::PetTable::pettable, pet.sidx);
    if (!species) return 0;
    const int level = std::max(pet.lv, 1);
    common_states own(DIC_TYPE::PET_STATES);
    SetBaseStates(own, *species, GrowthRates(pet), level);
    const CalcState all = StateOf(own, level);
    for (const auto& [stat, field] : STAT_RESULTS) own.SetData(stat, all.*field);

    EquipStates worn(own, PET_GEAR);
    for (const PetEquipItem& piece : gear) {
        if (piece.pidx != pet.idx) continue;
        Data::LineStates lines;
        lines.Fill(piece, tables, &Data::PetLine);
        for (const common_states* line : lines.RealStates()) worn.ItemToStat(*line);
    }
    const common_states gained = worn.Total(level);
    return AttackPower([&](Abilitys stat) {
        constexpr float SCALE = Data::GlobalData::STAT_SCALE;
        const float value = own.GetData(stat) / SCALE + gained.GetData(stat) / SCALE;
        const auto ceiling = DataManager::StatCeiling(tables, StatKey(stat));
        return ceiling ? std::min(value, static_cast<float>(*ceiling)) : value;
    });
}

int64_t BestTeamPower(const std::vector<Candidate>& candidates, int leadership, int places) {
    std::map<int, Candidate> strongest;  // by species
    for (const Candidate& each : candidates) {
        Candidate& known = strongest[each.species];
        if (each.power > known.power) known = each;
    }
    // The most power by places taken and leadership spent.
    const auto budget = static_cast<size_t>(std::max(leadership, 0));
    // best[t][s] is the most power from at most t pets for at most s leadership. It starts at 0,
    // so places and points left over need no special case. With leadership 10, 2 places and pets
    // of cost 6, 5 and 4 with power 60, 50 and 45, the answer is 105, since 60 and 50 together
    // would cost 11.
    std::vector best(static_cast<size_t>(std::max(places, 0)) + 1, std::vector<int64_t>(budget + 1));
    for (const auto& [species, each] : strongest) {
        const auto cost = static_cast<size_t>(std::max(each.cost, 0));
        // Counting down means that best[taken - 1] does not hold this species yet, so it cannot
        // join twice.
        for (size_t taken = best.size() - 1; taken > 0; --taken)
            for (size_t spent = cost; spent <= budget; ++spent)
                best[taken][spent] = std::max(best[taken][spent], best[taken - 1][spent - cost] + each.power);
    }
    return best.back().back();
}
