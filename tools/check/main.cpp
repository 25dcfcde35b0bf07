// Checks the static tables of a content folder (default: content) and prints every fault with its place.
#include <cstdio>

#include "tools/check/documents.h"

int main(int count, char** arguments) {
    const std::filesystem::path folder = count > 1 ? arguments[1] : "content";
    StaticTables tables;
    const TableDocuments documents = ReadTableDocuments(folder / "tables");
    const std::vector<std::string> faults = CheckDocuments(documents, tables);
    for (const std::string& fault : faults) std::puts(fault.c_str());
    for (const auto* list : {&GameTables(), &StringTables()})
        for (const TableAsset& table : *list)
            if (!documents.contains(std::string(table.asset)))
                std::printf("There is no %s.json yet.\n", std::string(table.asset).c_str());
    std::printf("%zu tables, %zu faults\n", documents.size(), faults.size());
    return faults.empty() ? 0 : 1;
}
