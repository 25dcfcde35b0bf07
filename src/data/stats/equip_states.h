#pragma once

#include "data/stats/calc_state.h"
#include "data/stats/common_states.h"

// Where the equipment of pets and of the summoner counts differently.
struct EquipRule {
    DIC_TYPE keys;
    // Stats that grow by the points of a line even if it is marked as a percentage.
    bool (*isPercentAbility)(Data::Abilitys stat);
    // Stats that the primary stats of equipment carry along.
    std::span<const StatResult> following;
};

// Adds up what worn equipment gives.
class EquipStates {
public:
    // `base` are the wearer's own stats.
    EquipStates(const common_states& base, const EquipRule& rule)
        : base_(base), rule_(rule), sum_(rule.keys) {}

    // One line of a piece.
    void ItemToStat(const common_states& line);
    common_states Total(int level) const;

private:
    const common_states& base_;
    const EquipRule& rule_;
    common_states sum_;
};

// What follows from the primary stats of a set, in thousandths.
CalcState StateOf(const common_states& states, int level);
