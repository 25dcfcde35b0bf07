#pragma once

#include <array>
#include <cstdint>
#include <string_view>

#include "data/stats/common_states.h"

struct EquipColumns;
struct StaticTables;

namespace Data {

// What a line code of equipment stands for; an empty stat for nothing.
struct LineCode {
    std::string_view stat;
    uint8_t flag = 0;
};
LineCode SummonerLine(const StaticTables& tables, int code);
LineCode PetLine(const StaticTables& tables, int code);

// The lines of a piece of equipment as sets of stats. Both main lines share one.
struct LineStates {
    common_states main, option, sub1, sub2, sub3, sub4;                          // as they were made
    common_states realMain, realOption, realSub1, realSub2, realSub3, realSub4;  // as enchanted
    // The enchanted sets, in the order in which they count.
    std::array<const common_states*, 6> RealStates() const {
        return {&realMain, &realOption, &realSub1, &realSub2, &realSub3, &realSub4};
    }

    void Fill(const EquipColumns& piece, const StaticTables& tables,
              LineCode (*find)(const StaticTables& tables, int code));
};

}  // namespace Data
