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
    _exponent = hasExponent ? static_cast<int>(std::log10(std::abs(vCalc))) : 0;
    _group = std::max(0, _exponent / UNIT);
    _value = vCalc / std::pow(10.0, UNIT * _group);
}

double BicDecimal::GetValueCalc() const {
    return _value * std::pow(10.0, UNIT * _group);
}

std::string BicDecimal::ToSIUnit() const {
    if (!std::isfinite(_value)) return "-";
    if (_group < GROUPS) return Format("{0:0.00}{1}", _value, SI_UNIT[_group]);
    return Format("{0:0.00}E+{1}", GetValueCalc() / std::pow(10.0, _exponent), _exponent);
}

std::string BicDecimal::ToSI(double value) {
    return Of(value).ToSIUnit();
}
