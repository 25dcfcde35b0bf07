#include "tools/check/tables.h"

std::vector<std::string> CheckTables(const ContentPlan&) {
    return {};
}
