#pragma once

#include <vector>

struct StaticTables;
namespace JsonData {
struct CookLabData;
}

// What a recipe wants in one of its places: a certain item, or any of some kinds from a tier on.
struct RecipeMaterial {
    int item = 0, tier = 0;
    std::vector<int> kinds;
    int count = 0;

    bool Accepts(const StaticTables& tables, int itemIdx) const;
};
std::vector<RecipeMaterial> MaterialsOf(const JsonData::CookLabData& recipe);
