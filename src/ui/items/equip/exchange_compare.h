#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "core/kinds.h"

class PetData;
class common_states;
namespace Data {
class EquipItemData;
}

// What one piece of equipment gives more or less than another, stat by stat, in whole points: the difference
// of the figures that stand beside them. Enchantments do not count.
namespace ExchangeCompare {

struct Ability {
    Data::Abilitys key;
    uint8_t flag;  // 1: a percentage
    int value = 0;
    bool operator==(const Ability&) const = default;
};

// A value in thousandths as it is written.
int Points(float value);

// A stat and its percentage are two entries. What is only taken away makes none.
void AddAbility(const common_states& states, std::vector<Ability>& list);
void SubAbility(const common_states& states, std::vector<Ability>& list);

// Against nothing all is gain. What only the worn piece has comes last, as a loss.
std::vector<Ability> Difference(const Data::EquipItemData& chosen, const Data::EquipItemData* worn);

// What has to make room for a piece: on a pet or, without one, on the summoner in the set on show. Null where
// the place is free.
std::shared_ptr<Data::EquipItemData> WornInPlaceOf(const Data::EquipItemData& piece, const PetData* pet);

}  // namespace ExchangeCompare
