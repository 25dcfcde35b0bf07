/*
 * Builds texts of numbers with colour tags in them: a hex colour in brackets begins a colour, and
 * [-] ends it.
 */
#include "ui/pieces/values/stat_text.h"

#include <cmath>

#include "engine/text/format.h"

double BonusShown(double total, double basic) {
    // Both are rounded first so that the sum shown is right: 12.4 and 10.6 give 12 - 11 = 1, where
    // the difference 1.8 would read as 2.
    return std::round(total) - std::round(basic);
}

std::string StatText(double total, double basic, bool isPercent) {
    return Format(isPercent ? "{0:n0}%({1:n0}%[a7cb60]+{2:n0}%[-])" : "{0:n0}({1:n0}[a7cb60]+{2:n0}[-])",
                  total, basic, BonusShown(total, basic));
}

std::string NeedText(int64_t owned, int64_t needed) {
    // Having exactly as much as needed is enough.
    return NeedText(Format("{0:n0}", owned), owned < needed, "FFFFFF") + Format(" / {0:n0}", needed);
}

std::string NeedText(const std::string& need, bool isMissing, const std::string& enough) {
    if (isMissing) return "[E75D5D]" + need + "▼[-]";
    return enough.empty() ? need : "[" + enough + "]" + need + "[-]";
}

std::string LimitText(const std::string& count, bool isOver) {
    return (isOver ? "[E75D5D]" : "[FFFFFF]") + count + "[-]";
}
