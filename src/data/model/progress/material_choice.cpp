/*
 * Looks up a recipe with its product and materials, and keeps what has been put into each place. A
 * MaterialChoice scales the count of each place by the number of pieces to make, and its sums,
 * limits and gaps are worked out anew from the list that Set changes. Set takes any count as it
 * is, so a caller has to apply the limit from MostOf first.
 */
#include "data/model/progress/material_choice.h"

#include <algorithm>

#include "data/tables/data_manager.h"
#include "data/tables/rows/shops.h"
#include "data/tables/shop_row.h"
#include "data/texts/data_string_converter.h"

CookLabData::CookLabData(Data::SHOP_GROUP group, int idx)
    : shopGroup(group), cookLabTableData(FindRecipeRow(DataManager::Instance(), group, idx)) {
    if (!cookLabTableData) return;
    itemTableData = DataStringConverter::GetTableData<TableDataBase>(cookLabTableData->GetItemType(),
                                                                     cookLabTableData->GetItemIndex());
    if (itemTableData) materialInfo = MaterialsOf(*cookLabTableData);
}

MaterialChoice::MaterialChoice(std::vector<RecipeMaterial> places, int makeCount)
    : places_(std::move(places)), makeCount_(makeCount) {}

int MaterialChoice::Need(int place) const {
    const auto index = static_cast<size_t>(place);
    // A negative place turns into a huge index, so this one comparison covers both ends.
    return index < places_.size() ? places_[index].count * makeCount_ : 0;
}

int MaterialChoice::Sum(int place) const {
    int sum = 0;
    if (const auto* chosen = list_.Get(place))
        for (const MaterialInfo& each : *chosen) sum += each.count;
    return sum;
}

int MaterialChoice::CountOf(int place, int item) const {
    if (const auto* chosen = list_.Get(place))
        for (const MaterialInfo& each : *chosen)
            if (each.materialIdx == item) return each.count;
    return 0;
}

int MaterialChoice::Used(int item) const {
    int used = 0;
    for (const auto& [place, chosen] : list_) used += CountOf(place, item);
    return used;
}

int MaterialChoice::MostOf(int place, int item, int owned) const {
    const int here = CountOf(place, item);
    // What is already here is left out of both limits, since it would be replaced. If 10 are
    // needed and the place holds 4 of this item and 3 of another, 7 fit; with 8 owned and 2 used
    // elsewhere, 6 remain, so the answer is 6.
    return std::max(std::min(Need(place) - (Sum(place) - here), owned - (Used(item) - here)), 0);
}

std::optional<int> MaterialChoice::Missing() const {
    for (int place = 0; place < static_cast<int>(places_.size()); ++place)
        if (Sum(place) < Need(place)) return place;
    return std::nullopt;
}

void MaterialChoice::Set(int place, int item, int count) {
    std::vector<MaterialInfo>& chosen = list_[place];
    const auto known = std::ranges::find(chosen, item, &MaterialInfo::materialIdx);
    if (known != chosen.end())
        known->count = count;
    else
        chosen.push_back({item, count});
}
