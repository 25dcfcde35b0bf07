#pragma once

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

// What equipment with these primary stats adds to a wearer whose own stats are `stat_o`; never below 0.
struct CalcEquipState : CalcState {
    CalcEquipState(const CalcState& stat_o, int level, float str, float itl, float con, float agi, float def,
                   bool useStatusRate);
};
