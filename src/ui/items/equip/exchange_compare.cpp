/*
 * Sums the stats of two pieces into lists of whole points and subtracts one from the other, and
 * finds the worn piece that a new one would replace. Adding and subtracting share one walk over a
 * stat set, which matches entries by key and flag together.
 */
#include "ui/items/equip/exchange_compare.h"

#include <algorithm>

#include "core/global/global_data.h"
#include "data/model/items/equip_item_data.h"
#include "data/model/user_data.h"
#include "engine/number.h"
#include "signals/player.h"

namespace {

using ExchangeCompare::Ability;

// Difference goes by these sets alone, for both pieces; a set left out here counts for neither.
constexpr common_states Data::EquipItemData::* SETS[] = {
    &Data::EquipItemData::main, &Data::EquipItemData::option, &Data::EquipItemData::sub1,
    &Data::EquipItemData::sub2, &Data::EquipItemData::sub3,   &Data::EquipItemData::sub4};

// Passes on each value above zero with its matching entry, or null. The pointer holds only until
// the list grows. Each value is turned into points before it is summed, so totals add up the
// written figures.
template <class Change>
void ForEachAbility(const common_states& states, std::vector<Ability>& list, Change change) {
    states.ForEach([&](Data::Abilitys key, float value, uint8_t flag) {
        if (value <= 0) return;
        const auto entry = std::ranges::find_if(
            list, [&](const Ability& each) { return each.key == key && each.flag == flag; });
        change(entry == list.end() ? nullptr : &*entry, Ability{key, flag, ExchangeCompare::Points(value)});
    });
}

}  // namespace

int ExchangeCompare::Points(float value) {
    return ToInt(value / Data::GlobalData::STATUS_RATE);
}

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
                                                 const Data::EquipItemData* worn) {
    std::vector<Ability> list, lost;
    for (const auto set : SETS) AddAbility(chosen.*set, list);
    if (!worn) return list;
    for (const auto set : SETS) SubAbility(worn->*set, list);
    for (const auto set : SETS) AddAbility(worn->*set, lost);
    // Chosen 120 of one stat against worn 150 of it and 20 of another gives -30, then -20. Equal
    // stats stay in the list as 0, so they are not taken for lost ones here.
    for (const Ability& each : lost)
        if (std::ranges::none_of(
                list, [&](const Ability& own) { return own.key == each.key && own.flag == each.flag; }))
            list.push_back({each.key, each.flag, -each.value});
    return list;
}

std::shared_ptr<Data::EquipItemData> ExchangeCompare::WornInPlaceOf(const Data::EquipItemData& piece,
                                                                    const PetData* pet) {
    const SummonerInfoUI::ITEM_SLOT slot = piece.GetEquipSlot();
    std::shared_ptr<Data::EquipItemData> worn;
    if (pet)
        worn = pet->GetEquipItem(slot);
    else if (slot < SummonerInfoUI::ITEM_SLOT::SUMMONER_SLOT_MAX)
        worn = Data::UserData::Instance().GetEquipItem(EquipSlotViewSignals::curSlot.Get(), slot);
    // A record whose index is not above zero counts as a free place, as does a slot beyond the
    // summoner's when there is no pet.
    return worn && worn->UIdx() > 0 ? worn : nullptr;
}
