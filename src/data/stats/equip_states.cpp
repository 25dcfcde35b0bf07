/*
 * Sums the lines of worn equipment in thousandths and lets Total add the stats that follow from
 * the summed primary ones; `base` and `rule` are held by reference and must outlive the object.
 */
#include "data/stats/equip_states.h"

#include "core/global/global_data.h"
#include "core/notices.h"
#include "engine/number.h"

using Data::Abilitys;

CalcState StateOf(const common_states& states, int level) {
    return CalcState(level, states.GetData(Abilitys::STR), states.GetData(Abilitys::ITL),
                     states.GetData(Abilitys::CON), states.GetData(Abilitys::AGI),
                     states.GetData(Abilitys::DEF), true);
}

void EquipStates::ItemToStat(const common_states& line) {
    line.ForEach([&](Abilitys stat, float value, uint8_t flag) {
        if (flag == 1 && !rule_.isPercentAbility(stat)) {
            const float own = base_.Has(stat) ? base_.GetData(stat) : 0;
            // Percentages count on the wearer's own stat alone, so lines never build on one
            // another: with 200000 of its own and a line of 25000, 200 * 0.25 gives 50, and 50000
            // is added.
            value = Data::GlobalData::STAT_SCALE *
                    static_cast<float>(ToInt(own / Data::GlobalData::STAT_SCALE *
                                             (value / Data::GlobalData::STAT_SCALE * 0.01f)));
        }
        if (!sum_.Grow(stat, value))
            PushFault("ItemToStat Key not found exception KEY :" + std::string(EnumName(stat)));
    });
}

common_states EquipStates::Total(int level) const {
    common_states total = sum_;
    const CalcEquipState gained(StateOf(base_, level), level, sum_.GetData(Abilitys::STR),
                                sum_.GetData(Abilitys::ITL), sum_.GetData(Abilitys::CON),
                                sum_.GetData(Abilitys::AGI), sum_.GetData(Abilitys::DEF), true);
    // `total` is a copy, so calling Total again does not add these twice.
    for (const auto& [stat, field] : rule_.following) total.Grow(stat, gained.*field);
    return total;
}
