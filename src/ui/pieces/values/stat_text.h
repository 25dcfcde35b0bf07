#pragma once

#include <cstdint>
#include <string>

// "120(100+20)" or "12%(10%+2%)": a stat, what it is made of, and its bonus in green.
std::string StatText(double total, double basic, bool isPercent = false);
// The bonus in whole points that makes a rounded total of a rounded basic value.
double BonusShown(double total, double basic);

// "3 / 12": what one has and what is needed, the first one red and with an arrow down while it is not enough.
std::string NeedText(int64_t owned, int64_t needed);
// Whatever else is needed, marked like that while it is missing; else in the colour of its label or in
// another one.
std::string NeedText(const std::string& need, bool isMissing, const std::string& enough = "");
// A count that tells its limit, red when it is over it.
std::string LimitText(const std::string& count, bool isOver);
