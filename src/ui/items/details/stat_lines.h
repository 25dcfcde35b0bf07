#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/kinds.h"

namespace Data {
class EquipItemData;
}

// A stat of a piece of equipment, as its details show it.
struct StatLine {
    enum class Kind { MAIN, MAIN_ABILITY, SUB };

    Data::Abilitys key = Data::Abilitys::MAX;
    uint8_t flag = 0;  // 1: a percentage
    Kind kind = Kind::MAIN;
    float y = 0;              // below the first one
    std::string name, value;  // with their colours; without a name it is not shown
};

constexpr size_t ITEM_OPTION_COUNT_MAX = 7;

// The first seven: main stats, the option, then the others, each as enchanted. What enchanting has added to a
// piece of the summoner's follows in green.
std::vector<StatLine> StatLinesOf(const Data::EquipItemData& item);
