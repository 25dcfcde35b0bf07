#pragma once

#include <span>
#include <utility>

#include "core/kinds.h"

// What follows from the five primary stats at a level. Calculated in single precision, step by step as it
// stands: every result is part of the game's balance.
struct CalcState {
    // Stats in thousandths with `useStatusRate`, else in whole points.
    CalcState(int level, float str, float itl, float con, float agi, float def, bool useStatusRate);

    float STR, ITL, CON, AGI, DEF;
    float PTK, MTK, PDF, MDF;
    float SPD, SRS;
    float HPP, MPP, RMP;
};

// By the names of the stats. Everybody fights with the first ones; the summoner's magic comes last.
using StatResult = std::pair<Data::Abilitys, float CalcState::*>;
inline constexpr StatResult STAT_RESULTS[] = {
    {Data::Abilitys::PTK, &CalcState::PTK}, {Data::Abilitys::MTK, &CalcState::MTK},
    {Data::Abilitys::PDF, &CalcState::PDF}, {Data::Abilitys::MDF, &CalcState::MDF},
    {Data::Abilitys::HPP, &CalcState::HPP}, {Data::Abilitys::SPD, &CalcState::SPD},
    {Data::Abilitys::MPP, &CalcState::MPP}, {Data::Abilitys::RMP, &CalcState::RMP}};
inline constexpr std::span<const StatResult> FIGHTING_RESULTS(STAT_RESULTS, 6);

// What equipment with these primary stats adds to a wearer whose own stats are `stat_o`; never below 0.
struct CalcEquipState : CalcState {
    CalcEquipState(const CalcState& stat_o, int level, float str, float itl, float con, float agi, float def,
                   bool useStatusRate);
};
