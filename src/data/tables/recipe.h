#pragma once

#include <string>
#include <vector>

struct StaticTables;
namespace JsonData {
struct CookLabData;
}

// What a recipe wants in one of its places: a certain item, or any of some kinds from a tier on. 0 is any
// tier, and below that nothing will do.
struct RecipeMaterial {
    int item = 0, tier = 0;
    std::vector<int> kinds = {};
    int count = 0;          // 0: this recipe leaves the place empty
    std::string icon = {};  // what stands in the empty place,
    int iconKind = 0;       // which is of this kind
    std::string text = {};  // and says this

    bool IsUsed() const { return count > 0; }
    bool Accepts(const StaticTables& tables, int itemIdx) const;
};
// One for each of its three places.
std::vector<RecipeMaterial> MaterialsOf(const JsonData::CookLabData& recipe);
