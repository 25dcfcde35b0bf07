#include "ui/items/equip/exchange_compare.h"

#include <algorithm>

#include "data/model/items/equip_item_data.h"
#include "engine/number.h"

namespace {

using ExchangeCompare::Ability;

constexpr common_states Data::EquipItemData::*SETS[] = {
    &Data::EquipItemData::main, &Data::EquipItemData::option, &Data::EquipItemData::sub1,
    &Data::EquipItemData::sub2, &Data::EquipItemData::sub3,   &Data::EquipItemData::sub4};

template <class Change>
void ForEachAbility(const common_states& states, std::vector<Ability>& list, Change change) {
    states.ForEach([&](Data::Abilitys key, float value, uint8_t flag) {
        if (value <= 0) return;
        const auto entry = std::ranges::find_if(
            list, [&](const Ability& each) { return each.key == key && each.flag == flag; });
        change(entry == list.end() ? nullptr : &*entry, Ability{key, flag, ToInt(value)});
    });
}

}  // namespace

void ExchangeCompare::AddAbility(const common_states& states, std::vector<Ability>& list) {
    ForEachAbility(states, list, [&](Ability* entry, const Ability& added) {
        if (entry)
            entry->value += added.value;
        else
            list.push_back(added);
    });
}

void ExchangeCompare::SubAbility(const common_states& states, std::vector<Ability>& list) {
    ForEachAbility(states, list, [](Ability* entry, const Ability& taken) {
        if (entry) entry->value -= taken.value;
    });
}

std::vector<Ability> ExchangeCompare::Difference(const Data::EquipItemData& chosen,
                                                 const Data::EquipItemData& worn) {
    std::vector<Ability> list;
    for (const auto set : SETS) AddAbility(chosen.*set, list);
    for (const auto set : SETS) SubAbility(worn.*set, list);
    return list;
}
