/*
 * Splits a number into a value and a group of three digits when it is set, so that printing only
 * needs to look up the unit of the group.
 */
#include "core/util/bic_decimal.h"

#include <algorithm>
#include <cmath>

#include "engine/text/format.h"

namespace {

constexpr int UNIT = 3;
constexpr const char* SI_UNIT[] = {"",  "K", "M", "G", "T", "P", "E", "Z",
                                   "Y", "e", "f", "g", "h", "i", "j", "-"};
constexpr int GROUPS = 16;

}  // namespace

BicDecimal BicDecimal::Of(double value) {
    BicDecimal number;
    number.SetValueCalc(value);
    return number;
}

void BicDecimal::SetValue(double value, int exponent) {
    SetValueCalc(value * std::pow(10.0, exponent));
}

void BicDecimal::SetValueCalc(double vCalc) {
    bool hasExponent = std::isfinite(vCalc) && vCalc != 0;
    // 1234567 has exponent 6, thus group 2 and value 1.234567. Zero and values that are not finite
    // have no usable logarithm and get exponent 0; numbers below 1 stay in group 0.
    exponent_ = hasExponent ? static_cast<int>(std::log10(std::abs(vCalc))) : 0;
    group_ = std::max(0, exponent_ / UNIT);
    value_ = vCalc / std::pow(10.0, UNIT * group_);
}

double BicDecimal::GetValueCalc() const {
    return value_ * std::pow(10.0, UNIT * group_);
}

std::string BicDecimal::ToSIUnit() const {
    if (!std::isfinite(value_)) return "-";
    if (group_ < GROUPS) return Format("{0:0.00}{1}", value_, SI_UNIT[group_]);
    return Format("{0:0.00}E+{1}", GetValueCalc() / std::pow(10.0, exponent_), exponent_);
}

std::string BicDecimal::ToSI(double value) {
    return Of(value).ToSIUnit();
}
