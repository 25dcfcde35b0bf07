#include "ui/pieces/values/stat_text.h"

#include "engine/text/format.h"

std::string StatText(double total, double basic, double bonus, bool isPercent) {
    return Format(isPercent ? "{0:n0}%({1:n0}%[a7cb60]+{2:n0}%[-])" : "{0:n0}({1:n0}[a7cb60]+{2:n0}[-])",
                  total, basic, bonus);
}

std::string NeedText(int64_t owned, int64_t needed) {
    return Format(owned < needed ? "[E75D5D]{0:n0}[-] / {1:n0}" : "[FFFFFF]{0:n0}[-] / {1:n0}", owned,
                  needed);
}
