#pragma once

#include <optional>
#include <vector>

#include "core/kinds.h"
#include "data/tables/find_row.h"
#include "data/tables/recipe.h"
#include "engine/record/ordered_map.h"

class TableDataBase;

// A recipe of one of the counters where things are made. One whose product the tables do not know has no
// places and cannot be made.
struct CookLabData {
    CookLabData() = default;
    CookLabData(Data::SHOP_GROUP group, int idx);

    Data::SHOP_GROUP shopGroup = Data::SHOP_GROUP::COOKLAB;
    RowRef<JsonData::CookLabData> cookLabTableData;
    RowRef<TableDataBase> itemTableData;  // the product
    std::vector<RecipeMaterial> materialInfo;
};

// So many pieces of an item, by its table row.
struct MaterialInfo {
    int materialIdx = 0;
    int count = 0;
    bool operator==(const MaterialInfo&) const = default;
};
using MaterialInfoList = OrderedMap<int, std::vector<MaterialInfo>>;

// What the player has put into the places of a recipe that is to be made so many times.
class MaterialChoice {
public:
    MaterialChoice() = default;
    // Begins with empty places.
    MaterialChoice(std::vector<RecipeMaterial> places, int makeCount);

    int MakeCount() const { return makeCount_; }
    int Need(int place) const;
    int Sum(int place) const;
    int CountOf(int place, int item) const;
    // The most of an item that can be in a place: what its other items leave open there, and what the other
    // places leave of the player's pieces.
    int MostOf(int place, int item, int owned) const;
    // In all places together.
    int Used(int item) const;
    // The first place that lacks something, or none.
    std::optional<int> Missing() const;
    bool IsEnough() const { return makeCount_ > 0 && !places_.empty() && !Missing(); }

    void Set(int place, int item, int count);
    const MaterialInfoList& List() const { return list_; }

private:
    std::vector<RecipeMaterial> places_;
    int makeCount_ = 0;
    MaterialInfoList list_;
};
