#pragma once

#include <cstdint>
#include <string>

#include "engine/record/enum_names.h"

class PetPortrait;
class TextOrder;

namespace SummonerInfoUI {

enum class PetSorting { NONE, GRADE, LEVEL, RACE, NAME, INDEX, UINDEX };
ENUM_NAMES(PetSorting, NONE, {GRADE, "등급순"}, {LEVEL, "레벨순"}, {RACE, "종족순"}, {NAME, "이름순"},
           {INDEX, "번호순"}, {UINDEX, "획득순"})

// What pets are sorted by. Creatures of a table have only half of it.
struct PetSortKey {
    bool isOwned = false;
    bool isEntry = false;  // stands in a deck
    int grade = 0, level = 0, race = 0, index = 0;
    std::string name;
    int64_t uid = 0;
};
PetSortKey SortKeyOf(const PetPortrait& portrait);

// Below 0 when `a` comes first. Those in a deck stand before the others in both directions (1 up, -1 down).
int ComparePets(const PetSortKey& a, const PetSortKey& b, PetSorting by, int direction,
                const TextOrder& names);

}  // namespace SummonerInfoUI
