#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "ui/items/equip/exchange_compare.h"

// A stat of a piece of equipment, as its details show it.
struct StatLine {
    enum class Kind { MAIN, MAIN_ABILITY, SUB, MISSING };

    Data::Abilitys key = Data::Abilitys::MAX;
    uint8_t flag = 0;  // 1: a percentage
    Kind kind = Kind::MAIN;
    float y = 0;              // below the first one
    std::string name, value;  // with their colours; without a name it is not shown
    std::string bonus = {};   // what enchanting has added
    std::optional<ExchangeCompare::Ability> difference = {};
};

constexpr size_t ITEM_OPTION_COUNT_MAX = 7;

// The first seven: main stats, the option, then the others, each as enchanted. What enchanting has added to a
// piece of the summoner's follows in green.
std::vector<StatLine> StatLinesOf(const Data::EquipItemData& item);

// Writes beside the lines of a piece by how much it is better than another one, which may be none, and adds
// those that only the other one has.
void Compare(std::vector<StatLine>& lines, const Data::EquipItemData& item, const Data::EquipItemData* other);
