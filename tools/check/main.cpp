// Checks the static tables of a content folder (default: content) and prints every fault with its place.
#include <cstdio>

#include "tools/check/tables.h"
#include "tools/pack/plan.h"

int main(int count, char** arguments) {
    try {
        const std::vector<std::string> faults = CheckTables(ReadPlan(count > 1 ? arguments[1] : "content"));
        for (const std::string& fault : faults) std::puts(fault.c_str());
        std::printf("%zu faults\n", faults.size());
        return faults.empty() ? 0 : 1;
    } catch (const std::exception& fault) {
        std::puts(fault.what());
        return 1;
    }
}
