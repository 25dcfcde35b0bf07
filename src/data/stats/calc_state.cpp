/*
 * Derives battle stats from five base stats and a level, and works out what equipment adds to
 * them. CalcState computes the full set; CalcEquipState runs it again with the equipment added to
 * the base stats and keeps the difference.
 */
#include "data/stats/calc_state.h"

#include <algorithm>

#include "core/global/global_data.h"
#include "engine/number.h"

namespace {

constexpr int SR = Data::GlobalData::STATUS_RATE;

// Whole numbers are summed as such; only their sum becomes a fraction again.
float Sum(int64_t a, int64_t b, int64_t c = 0) {
    return static_cast<float>(a + b + c);
}

// Of the two defences: CON, and DEF by the share of the attack that it stands against.
float Defence(const CalcState& s, float attack) {
    // Without STR and ITL there is no share to take, and the division below would be by zero.
    if (s.STR + s.ITL == 0) return s.CON;
    // With STR 30, ITL 10, CON 20 and DEF 8, PDF is 20 + 24 * 30 / 40 = 38 and MDF is 20 + 24 * 10
    // / 40 = 26.
    return static_cast<float>(ToInt(s.CON + (s.DEF * 3.0f) * (attack / (s.STR + s.ITL))));
}

// Equipment reads its stats through the scale and back.
float Scaled(float value, float rate) {
    // Not idle for floats: the round trip can change the last digits, so leaving it out could
    // shift results.
    return value / rate * rate;
}

}  // namespace

CalcState::CalcState(int level, float str, float itl, float con, float agi, float def, bool useStatusRate)
    : STR(str), ITL(itl), CON(con), AGI(agi), DEF(def) {
    PTK = STR * 3.0f;
    MTK = ITL * 3.0f;
    PDF = Defence(*this, STR);
    MDF = Defence(*this, ITL);
    SPD = Sum(150 * SR, ToInt(STR * 0.3f), ToInt(AGI * 0.5f));
    SRS = Sum(100 * SR, ToInt(ITL * 0.2f), ToInt(AGI * 0.3f));
    const auto levels = static_cast<float>(level);
    // Squared in double, since a large level could overflow an int.
    const auto lifeOfLevel = static_cast<float>(static_cast<double>(level) * level * SR);
    HPP = static_cast<float>(ToInt((levels * 0.03f + 1.0f) * (CON * 15.0f) + lifeOfLevel));
    MPP = DEF * 30.0f + static_cast<float>(int64_t{20} * level * SR);
    RMP = Sum(useStatusRate ? 4 * SR : 4, ToInt(DEF * 0.1f));
}

CalcEquipState::CalcEquipState(const CalcState& stat_o, int level, float str, float itl, float con, float agi,
                               float def, bool useStatusRate)
    : CalcState(stat_o) {
    const float rate = useStatusRate ? static_cast<float>(SR) : 1.0f;
    CalcState own = stat_o;
    for (float CalcState::* stat :
         {&CalcState::STR, &CalcState::ITL, &CalcState::CON, &CalcState::AGI, &CalcState::DEF})
        own.*stat = Scaled(stat_o.*stat, rate);
    const CalcState total(level, Scaled(str, rate) + own.STR, Scaled(itl, rate) + own.ITL,
                          Scaled(con, rate) + own.CON, Scaled(agi, rate) + own.AGI,
                          Scaled(def, rate) + own.DEF, useStatusRate);
    for (float CalcState::* stat :
         {&CalcState::STR, &CalcState::ITL, &CalcState::CON, &CalcState::AGI, &CalcState::DEF,
          &CalcState::PTK, &CalcState::MTK, &CalcState::PDF, &CalcState::MDF, &CalcState::SPD,
          &CalcState::SRS, &CalcState::HPP, &CalcState::MPP, &CalcState::RMP})
        this->*stat = std::max(total.*stat - own.*stat, 0.0f);
}
