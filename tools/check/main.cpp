// Checks the static tables of a content folder (default: content) and prints every fault with its place, and
// so the texts of code and layouts that have no translation.
#include <cstdio>

#include "tools/check/quoted_texts.h"
#include "tools/check/tables.h"
#include "tools/pack/plan.h"

int main(int count, char** arguments) {
    try {
        const std::filesystem::path content = count > 1 ? arguments[1] : "content";
        StaticTables tables;
        std::vector<std::string> faults = CheckTables(ReadPlan(content), tables);
        for (const std::string& text :
             ListUntranslated(std::filesystem::absolute(content).parent_path(), tables))
            faults.push_back("not translated: " + text);
        for (const std::string& fault : faults) std::puts(fault.c_str());
        std::printf("%zu faults\n", faults.size());
        return faults.empty() ? 0 : 1;
    } catch (const std::exception& fault) {
        std::puts(fault.what());
        return 1;
    }
}
