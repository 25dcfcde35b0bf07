#pragma once

#include <string>

// A number that prints itself with a unit for every three digits: 1234567 is "1.23M".
class BicDecimal {
public:
    BicDecimal() = default;
    BicDecimal(double value, int exponent) { SetValue(value, exponent); }

    void SetValue(double value, int exponent);  // value x 10^exponent
    void SetValueCalc(double vCalc);
    double GetValueCalc() const;
    std::string ToSIUnit() const;
    std::string ToString() const { return ToSIUnit(); }
    static std::string ToSI(double value);

    friend BicDecimal operator+(const BicDecimal& a, const BicDecimal& b) {
        return Of(a.GetValueCalc() + b.GetValueCalc());
    }
    friend BicDecimal operator-(const BicDecimal& a, const BicDecimal& b) {
        return Of(a.GetValueCalc() - b.GetValueCalc());
    }
    friend BicDecimal operator*(const BicDecimal& a, const BicDecimal& b) {
        return Of(a.GetValueCalc() * b.GetValueCalc());
    }
    friend BicDecimal operator/(const BicDecimal& a, const BicDecimal& b) {
        return Of(a.GetValueCalc() / b.GetValueCalc());
    }

private:
    static BicDecimal Of(double value);

    double value_ = 0;  // the number divided by 1000^group_
    int exponent_ = 0;
    int group_ = 0;
};
